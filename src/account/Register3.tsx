import { View } from 'react-native';

import type { NavItems } from '@/kit/navItems';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { DateSelect } from '@/widgets/DateSelect';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormField } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { formToast } from '@/widgets/form/notices';

import { type Sex, SexChoice } from './SexChoice';
import { StepMark } from './StepMark';

interface State {
  sex: Sex | '';
  /** "1995-02-28" */
  txtBirthday: string;
  txtInviteCode: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    register3: { from?: string };
  }
}

/** The first of two steps that complete a new account. They are gone through once, so no way leads back. */
export default class Register3 extends FormScreen<{ from?: string }, State> {
  override navItems: NavItems = { leftItem: { hide: true }, rightItem: { component: <StepMark text="1/2" /> } };
  override onBack = () => true;

  constructor(props: { from?: string }) {
    super(props, { sex: '', txtBirthday: '', txtInviteCode: '' });
  }

  selectDate = () => {
    const onSelectedDate = (date: Date) => this.setState({ txtBirthday: Tools.formatDate(date) });
    DateSelect.selectDate(onSelectedDate, 'date', new Date(), new Date(1990, 0, 1));
  };

  saveProfile = () => {
    const { sex, txtBirthday: birthday, txtInviteCode: inviteCode } = this.state;
    if (!sex) return formToast('请选择您的性别');
    if (!birthday) return formToast('请设置您的生日');
    return this.send(async () => {
      await post({ url: API.profileSave2, data: { sex, birthday, inviteCode }, alertOnError: false });
      this.navigator.push('register4', { from: this.props.from });
    });
  };

  override getView() {
    const { sex, txtBirthday, txtInviteCode } = this.state;
    return (
      <FormPage>
        <FormHeader title="注册成功！欢迎来到Quillet" line="请完善您的资料" />
        <SexChoice sex={sex} onSelect={(chosen) => this.setState({ sex: chosen })} />
        <View style={AuthFormStyles.loginBox}>
          <Touchable style={AuthFormStyles.inputBox} onPress={this.selectDate}>
            <Text
              withoutScale
              style={[AuthFormStyles.countryCodeText, styles.birthday, txtBirthday === '' && styles.placeholder]}
            >
              {txtBirthday || '设置生日'}
            </Text>
          </Touchable>
          <FormField
            autoComplete="off"
            placeholder="填写邀请码（非必填）"
            value={txtInviteCode}
            onChangeText={(text) => this.setState({ txtInviteCode: text })}
            onSubmit={this.saveProfile}
          />
        </View>
        <FormButton title="下一步" isActive={sex !== '' && txtBirthday !== ''} onPress={this.saveProfile} />
      </FormPage>
    );
  }
}

const styles = StyleSheet.create({
  birthday: { flex: 1, paddingLeft: 5 },
  placeholder: { color: '#8a8a8a' },
});
