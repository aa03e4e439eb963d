const { existsSync, readFileSync, renameSync, statSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  AndroidConfig,
  CodeGenerator,
  withAndroidStyles,
  withAppDelegate,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

/**
 * Inserts lines into a source file of the generated project. Lines that were inserted earlier under the same name are
 * replaced.
 */
const addBehind = (line, withFile, name, newSrc) => (config) =>
  withFile(config, (file) => {
    const into = { src: file.modResults.contents, tag: `quillet-${name}`, anchor: line, offset: 1, comment: '//' };
    file.modResults.contents = CodeGenerator.mergeContents({ ...into, newSrc }).contents;
    return file;
  });

/**
 * Patches the source of a package from which the app is built, whenever Expo reads `app.config.js`. `npm ci` restores
 * the original source; all commands that build the app read the configuration before they compile it.
 */
const changeSource = (name, change) =>
  function patchSource(config) {
    const file = join(module.path, '../../node_modules', name);
    const source = existsSync(file) ? readFileSync(file, 'utf8') : '';
    const mended = change(source);
    if (mended === source) return config;
    // Writes a new file instead of changing the old one, which other projects may share through hard links. Several
    // processes can do this at the same time, each with its own file. Scripts stay executable.
    const copy = `${file}.${process.pid}`;
    writeFileSync(copy, mended, { mode: statSync(file).mode });
    renameSync(copy, file);
    return config;
  };

const openWindows = [
  addBehind(
    /^import ReactAppDependencyProvider/,
    withAppDelegate,
    'window',
    `import ObjectiveC

extension UIApplication {
  /// Never the one of an alert: it goes with its alert, and so would whatever was opened over it.
  @objc fileprivate var appWindow: UIWindow? {
    (delegate as? AppDelegate)?.window
  }
}`,
  ),
  addBehind(
    /^ +reactNativeFactory = factory/,
    withAppDelegate,
    'answer',
    `    if let asked = class_getInstanceMethod(UIApplication.self, #selector(getter: UIApplication.keyWindow)),
      let answer = class_getInstanceMethod(UIApplication.self, #selector(getter: UIApplication.appWindow)) {
      method_setImplementation(asked, method_getImplementation(answer))
    }`,
  ),
];

const isLivePhoto = 'itemProvider.canLoadObject(ofClass: PHLivePhoto.self)';
const isWanted = 'options.mediaTypes.contains(.livePhotos)';

const askWhetherWantedFirst = changeSource('expo-image-picker/ios/MediaHandler.swift', (source) =>
  source.replace(`${isLivePhoto} && ${isWanted}`, `${isWanted} && /* asked last */ ${isLivePhoto}`),
);

// `deliveryMode` prevents iCloud from sending a smaller version. Xcode only compiles this file because of
// `buildFromSource` in `package.json`, instead of using the package's binary.
const videos = 'expo-media-library/ios/next/objects/asset/UriExtractor.swift';
const returnEditedVideos = changeSource(videos, (source) =>
  source.replace(
    'options.version = .original',
    'options.version = .current\n    options.deliveryMode = .highQualityFormat',
  ),
);

const buildScript = 'expo-modules-jsi/apple/scripts/build-xcframework.sh';
const buildAloud = changeSource(buildScript, (source) => source.replace(/^ +-quiet \\\n/m, ''));

const store = '@react-native-async-storage/async-storage/android/src/main/java/com/reactnativecommunity/asyncstorage';

const keepStore = [
  changeSource(`${store}/ReactDatabaseSupplier.java`, (source) =>
    source
      .replace(/(if \(tries > 0\) \{\s*)deleteDatabase\(\);/, '$1// What is stored stays.')
      // Instead of crashing, the app is notified of the failure and continues.
      .replace('throw lastSQLiteException;', 'return false;'),
  ),
  // The database stays open, because a write may be in progress. The reloaded script uses the same database.
  changeSource(`${store}/AsyncStorageModule.java`, (source) =>
    source.replace(/(mShuttingDown = true;)[^}]*closeDatabase\(\);/, '$1'),
  ),
];

const screens = 'react-native-screens/android/src/main/cpp/NativeProxy.cpp';
const createListenerOnce = changeSource(screens, (source) =>
  source.replace(
    /(getUIManager\(\);\n\n)( {2}if \(!screenRemovalListener_\) \{[^]*?\n {2}\}\n)/,
    '$1  {\n  std::lock_guard<std::mutex> lock(coordinatorsMutex_);\n$2  }\n',
  ),
);

const unwritten = '"The picture was not written, probably because there is no space left on the device"';
/** Lets a method fail if Android couldn't write a picture. `compress` reports a full disk only by returning false. */
const failWhenFull = (name, compress, ...failure) =>
  changeSource(name, (source) =>
    source.replace(compress, (_, indent, call) =>
      [`if (!${call}) {`, ...failure.map((line) => `  ${line}`), '}'].map((line) => indent + line).join('\n'),
    ),
  );

const capture = 'react-native-view-shot/android/src/main/java/fr/greweb/reactnativeviewshot/ViewShot.java';
const failCaptureWhenFull = failWhenFull(
  capture,
  /^( +)(bitmap\.compress\(.*\));$/m,
  'if (output != null) output.delete();',
  `throw new RuntimeException(${unwritten});`,
);

// Gradle, too, only compiles this file because of `buildFromSource`.
const manipulator =
  'expo-image-manipulator/android/src/main/java/expo/modules/imagemanipulator/ImageManipulatorModule.kt';
const failEditWhenFull = failWhenFull(
  manipulator,
  /^( +)(resultBitmap\.compress\(.*, fileOut\))$/m,
  'File(path).delete()',
  `throw RuntimeException(${unwritten})`,
);

const forgetStartPicture = addBehind(
  /super\.onCreate\(/,
  withMainActivity,
  'start-picture',
  `    if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
      splashScreen.clearOnExitAnimationListener()
    }`,
);

const outliveFingers = addBehind(
  /^class MainActivity/,
  withMainActivity,
  'fingers',
  `  override fun dispatchTouchEvent(event: android.view.MotionEvent): Boolean =
    try {
      super.dispatchTouchEvent(event)
    } catch (failure: IllegalArgumentException) {
      if (failure.message?.contains("pointerIndex") != true) throw failure
      true
    }`,
);

const drawAsMeasured = addBehind(
  /^class MainActivity/,
  withMainActivity,
  'letters',
  `  override fun getResources(): android.content.res.Resources =
    super.getResources().apply {
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) configuration.fontWeightAdjustment = 0
    }`,
);

const breakAsMeasured = (config) =>
  withAndroidStyles(config, (styles) => {
    const parent = AndroidConfig.Styles.getAppThemeGroup();
    const item = { add: true, parent, name: 'android:useBoundsForWidth', value: 'false' };
    AndroidConfig.Styles.assignStylesValue(styles.modResults, item);
    return styles;
  });

const beDark = addBehind(
  /super\.onCreate\(/,
  withMainApplication,
  'dark',
  `    androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(
      androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_YES
    )`,
);

const views = 'react-native/ReactAndroid/src/main/java/com/facebook/react/views';

/**
 * Bugs of packages that can only be fixed in native code. A patch can be removed once `file` in `node_modules` no
 * longer matches `shows`; a test reports this. `until` is the version with the fix, if known.
 */
module.exports = [
  {
    fault:
      'Expo asks for the window to open camera, 选择更多照片 and the cashier over in a way that is older than scenes',
    until: 'Expo 58',
    file: 'expo-modules-core/ios/Utilities/Utilities.swift',
    shows: /UIApplication\.shared\.keyWindow/,
    mends: openWindows,
  },
  {
    fault: 'iOS 27.1 ends the app when a picture is asked whether it is a Live Photo',
    until: 'expo-image-picker 58.0.5',
    file: 'expo-image-picker/ios/MediaHandler.swift',
    shows: /PHLivePhoto\.self\) && options|asked last/,
    mends: [askWhetherWantedFirst],
  },
  {
    fault: 'iPhones give out a video without the cuts that the user has made in 照片',
    until: 'Expo 58',
    file: videos,
    shows: /options\.version = \.(original|current)/,
    mends: [returnEditedVideos],
  },
  {
    fault: 'Xcode 27 fails the first archive of the app: "the following command failed with exit code 0"',
    until: 'expo-modules-jsi 59.0.3',
    file: buildScript,
    shows: /-skipMacroValidation \\\n +-parallelizeTargets/,
    mends: [buildAloud],
  },
  {
    // Android 12 and 13 hand the splash screen over to a listener that no longer exists at that point. Without a
    // listener they remove it themselves.
    fault: 'whoever leaves the app while it starts finds the start picture over it',
    file: 'expo-splash-screen/android/src/main/java/expo/modules/splashscreen/SplashScreenManager.kt',
    shows: /onActivityStopped[^}]*clearOnExitAnimationListener/,
    mends: [forgetStartPicture],
  },
  {
    fault: 'a store that is locked, or has no room to open, is deleted with all drafts and the sign-in',
    file: `${store}/ReactDatabaseSupplier.java`,
    shows: /deleteDatabase\(\);\s*\}\s*mDb = |What is stored stays/,
    mends: keepStore,
  },
  {
    fault: 'some starts of the Android app crash: two threads create the same listener at once',
    until: 'react-native-screens 4.28.0',
    file: screens,
    shows: /if \(!screenRemovalListener_\)/,
    mends: [createListenerOnce],
  },
  {
    fault: 'a phone without free space reports that it has captured a picture, but its lower part is missing',
    until: 'react-native-view-shot 6',
    file: capture,
    shows: /\n +bitmap\.compress\(|no space left/,
    mends: [failCaptureWhenFull],
  },
  {
    fault: 'a phone without free space reports that it has saved an edited picture, but its lower part is missing',
    file: manipulator,
    shows: /\n +resultBitmap\.compress\(.*fileOut|no space left/,
    mends: [failEditWhenFull],
  },
  {
    fault: 'two fingers on a scrolling page can end the app: "pointerIndex out of range"',
    until: 'React Native 0.87',
    file: `${views}/scroll/ReactScrollView.java`,
    shows: /\n {4}return super\.onTouchEvent\(ev\);/,
    mends: [outliveFingers],
  },
  {
    fault: 'texts are measured without 粗体文字, and lose their last letter when they are drawn with it',
    until: 'React Native 0.87',
    file: `${views}/text/TextLayoutManager.kt`,
    shows: /^(?![^]*fontWeightAdjustment)/,
    mends: [drawAsMeasured],
  },
  {
    fault: 'Android 15 breaks lines by another width than texts were measured by, and hides the last word',
    file: `${views}/text/ReactTextView.java`,
    shows: /^(?![^]*useBoundsForWidth)/i,
    mends: [breakAsMeasured],
  },
  {
    fault: 'light phones draw a white bar below the app: the window is there before Expo says that all is dark',
    file: 'expo-system-ui/android/src/main/java/expo/modules/systemui/SystemUIReactActivityLifecycleListener.kt',
    shows: /override fun onCreate\(activity/,
    mends: [beDark],
  },
];
