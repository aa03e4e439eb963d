/*
 * Supplies the layout pieces that form screens are built from: a scrollable body, a logo and a
 * heading with a line below it. They hold no state; a screen places the logo or heading and its
 * fields as children of the body.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { FormContainer } from '@/kit/FormContainer';
import { Text } from '@/kit/Text';
import { Screen } from '@/theme/Screen';
import logo from '~assets/images/logo2.png';

import { AuthFormStyles } from './AuthFormStyles';

/** The body of a screen with a form. It scrolls if the keyboard leaves too little space. */
export function FormPage({ children }: { children: ReactNode }) {
  return (
    <FormContainer bounces={false} style={AuthFormStyles.container} contentContainerStyle={styles.content}>
      {children}
    </FormContainer>
  );
}

export function FormLogo() {
  // Short screens get a smaller margin: a height of 599 gives 20 above and below the logo, 600
  // gives 40.
  const margin = Screen.height < 600 ? 20 : 40;
  return <Image source={logo} style={[styles.logo, { marginVertical: margin }]} />;
}

interface HeaderProps {
  title: string;
  line: string;
}

export function FormHeader({ title, line }: HeaderProps) {
  return (
    <View style={AuthFormStyles.headerBox}>
      <Text role="heading" style={AuthFormStyles.headerText}>
        {title}
      </Text>
      <Text style={AuthFormStyles.headerText2}>{line}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 40 },
  logo: { width: 72, height: 72, alignSelf: 'center' },
});
