/**
 * Requests access to the album, the location, the contacts, the camera and notifications:
 *
 *     if (await isAllowed(Permissions.requestCamera())) navigator.push('scanNameCard', …);
 */
import { StyleSheet, Text, View } from 'react-native';

import { alerts } from '@/platform/alerts';
import type { PermissionKind, PermissionStatus } from '@/platform/contracts';
import { links } from '@/platform/links';
import { permissionService } from '@/platform/permissionService';
import { system } from '@/platform/system';
import { Theme } from '@/theme/Theme';

import { Siblings } from './Siblings';

interface Notice {
  title: string;
  message: string;
}

/** The explanations that Android users read before the system asks for the permission. */
const reasons = {
  photos: {
    title: '请允许Quillet使用存储权限',
    message: '需要存储权限用于选择相册图片、制作海报、发布作品等场景',
  },
  location: { title: '请允许Quillet使用定位权限', message: '需要定位权限用于发布作品时显示您的位置' },
  contacts: {
    title: '请允许Quillet使用通讯录权限',
    message: '需要通讯录权限查找正在使用Quillet的好友：通讯录里的手机号会发送给Quillet进行比对',
  },
  camera: { title: '请允许Quillet使用相机权限', message: '需要相机权限拍摄照片用来制作海报等场景' },
} satisfies Record<PermissionKind, Notice>;

const noLocation = { title: '没有获取到您的位置', message: '请在系统设置里允许App使用定位权限' };

function refusalOf(name: string): Notice {
  return { title: `请开启${name}权限`, message: `请在系统设置里允许App使用${name}权限` };
}

function request(kind: PermissionKind, refusal: Notice, silent = false): Promise<'ok'> {
  return new Promise((resolve, reject) => {
    const askSystem = () => {
      Permissions.doRequest(kind, refusal.title, refusal.message, resolve, reject, silent);
    };
    if (system.os === 'ios') {
      askSystem();
      return;
    }
    const explain = (status: PermissionStatus) => {
      if (status === 'granted') resolve('ok');
      else
        alerts.show(reasons[kind].title, reasons[kind].message, [
          { text: '取消', onPress: () => reject('error') },
          { text: '确定', onPress: askSystem },
        ]);
    };
    permissionService.check(kind).then(explain, reject);
  });
}

export const Permissions = {
  /**
   * True while the system's permission dialogue is open. Android then reports that the app is in the background, as if
   * the user had switched to another app.
   */
  isAsking: false,

  goSettings(): void {
    links.openSettings();
  },

  showAlert(title: string, message: string): void {
    const settings = { text: '去设置', onPress: Permissions.goSettings };
    alerts.show(title, message, [{ text: '确定' }, ...(system.os === 'ios' ? [settings] : [])]);
  },

  showTips(subject: string, content: string): void {
    Siblings.show(
      <View style={styles.tips}>
        <Text allowFontScaling={false} style={styles.subject}>
          {subject}
        </Text>
        <Text allowFontScaling={false} style={styles.content}>
          {content}
        </Text>
      </View>,
    );
  },

  /**
   * Requests a permission from the system. `silent` suppresses the alert if the request itself fails; if the user
   * denies access, an alert always explains where to change it.
   */
  async doRequest(
    kind: PermissionKind,
    title: string,
    message: string,
    onGranted: (answer: 'ok') => void,
    onRefused: (answer: 'error') => void,
    silent?: boolean,
  ): Promise<void> {
    let status;
    Permissions.isAsking = true;
    try {
      status = await permissionService.request(kind);
    } catch {
      if (!silent) Permissions.showAlert(title, message);
      onRefused('error');
      return;
    } finally {
      Permissions.isAsking = false;
    }
    if (status === 'granted') {
      onGranted('ok');
      return;
    }
    Permissions.showAlert(title, message);
    onRefused('error');
  },

  requestPhotos: () => request('photos', refusalOf(system.os === 'android' ? '存储' : '相册')),

  requestLocation: (options?: { showAlert?: boolean }) => request('location', noLocation, options?.showAlert === false),

  requestCamera: () => request('camera', refusalOf('相机')),

  requestContacts: () => request('contacts', refusalOf('通讯录')),

  requestNotification: () => permissionService.requestNotifications(['alert', 'sound']),
};

/** Resolves with whether the user has granted a permission. If not, the user has already seen an alert about it. */
export const isAllowed = (request: Promise<unknown>): Promise<boolean> =>
  request.then(
    () => true,
    () => false,
  );

const styles = StyleSheet.create({
  tips: {
    position: 'absolute',
    top: 100,
    alignSelf: 'center',
    width: 300,
    padding: 15,
    borderRadius: 8,
    backgroundColor: Theme.backgroundLight,
  },
  subject: { fontSize: 20, color: Theme.common.fontColor },
  content: { fontSize: 16, color: Theme.common.fontColor },
});
