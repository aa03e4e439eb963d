/**
 * An almost transparent background for views that only block touches. React Native creates no native view for a `View`
 * without a background or border (`ViewShadowNode.cpp`), and Android's gesture recognisers ignore such a view and find
 * the views behind it (`GestureHandlerOrchestrator.kt`).
 */
export const unseenGround = 'rgba(0, 0, 0, 0.004)';
