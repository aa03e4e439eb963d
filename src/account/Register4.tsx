/*
 * Loads the categories and the user's saved interests, shows them in pages, and saves the new
 * selection. `from` decides between two modes: the last step of the registration, which can be
 * skipped but not left with the back button, and a change by an existing user, which simply
 * closes. The selection shown comes from the loaded interests until the first tap, and from local
 * state afterwards. Saving and skipping both end in `leave`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import type { NavItems } from '@/kit/navItems';
import { Reload } from '@/kit/Reload';
import { useBack, useClose } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { useSend } from '@/widgets/form/useSend';
import { Pager } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';

import { finishSignUp } from './signIn';
import { StepMark } from './StepMark';
import { TagItem } from './TagItem';

/** A category of works that the user can be interested in. */
interface Tag {
  /**
   * Identifies the category: the names in the user's profile are compared with it. `display_name`
   * is what the user sees.
   */
  name: string;
  display_name: string;
}

interface Props {
  from?: string;
}

/**
 * With 20 categories there are three pages, of 9, 9 and 2. Up to 9 fit on one page, and then no
 * dots are shown.
 */
const tagsPerPage = 9;

const signUpBar: NavItems = { leftItem: { hide: true }, rightItem: { component: <StepMark text="2/2" /> } };

declare module '@/services/navigation/routes' {
  interface Routes {
    register4: Props;
  }
}

/**
 * Both requests run at the same time. If the profile fails, the categories still appear with none
 * chosen. If the categories fail, the whole load fails and the screen offers to reload.
 */
async function loadTags(): Promise<{ tags: Tag[]; interests: Tag[] }> {
  const [profile, categories] = await Promise.all([User.getProfile().catch(() => null), ask(API.works.category)]);
  const tags: Tag[] = categories.publishCategories ?? [];
  const interests: string[] = profile?.tags ?? [];
  // Turns saved names into the same objects that are in `tags`, because the screen compares tags
  // by identity. With the categories a, b and c and the saved names c and x, the result is the
  // object c, and x is dropped.
  return { tags, interests: tags.filter(({ name }) => interests.includes(name)) };
}

/**
 * Asks the user which categories of works are interesting. This is the last step of the registration. If `from` is
 * "index" or "settings", an existing user changes the choice.
 */
export default function Register4({ from }: Props) {
  const close = useClose();
  const { send, isSending } = useSend();
  const { value, isLoading, hasFailed, reload } = useLoad(loadTags);
  const { tags, interests } = value ?? { tags: [], interests: [] };
  // Undefined until the first tap, which lets `chosen` follow the interests when they arrive. An
  // empty array is different: the user has removed every tag, and `??` keeps that choice.
  const [changed, setChosen] = useState<Tag[]>();
  const chosen = changed ?? interests;
  const [page, setPage] = useState(0);
  // Any other value counts as a registration, and so does a missing one.
  const isSignUp = from !== 'index' && from !== 'settings';
  // Disables the back button during the registration, because this step has to be completed or skipped.
  useBack(() => isSignUp);

  // Builds a new array each time, because React ignores a state that is the same object. If a and
  // b were saved, a first tap on b stores just a.
  const toggle = (tag: Tag) =>
    setChosen(chosen.includes(tag) ? chosen.filter((each) => each !== tag) : [...chosen, tag]);

  function leave() {
    if (isSignUp) finishSignUp(from);
    else close();
  }
  const save = () =>
    send(async () => {
      // Sends the complete selection, not the difference from the saved one. If this fails,
      // `leave` isn't reached and the selection stays on the screen.
      await ask(API.users.tags, { tags: chosen });
      leave();
    });

  const pages = Tools.groupArray(tags, tagsPerPage);
  const navItems = isSignUp ? signUpBar : { leftItem: { icon: from === 'index' ? ('md-close' as const) : undefined } };
  return (
    <BasePage navItems={navItems} statusBarStyle="default" isLoading={isLoading || isSending}>
      <FormPage>
        <FormHeader title="选择感兴趣的内容" line="根据内容为您定制推荐" />
        <View style={styles.tags}>
          {hasFailed && <Reload onReload={reload} style={styles.reload} />}
          <Pager onPageChange={setPage}>
            {pages.map((row, index) => (
              <View key={index} style={[AuthFormStyles.tagBox, styles.page]}>
                {row.map((tag) => (
                  <TagItem
                    key={tag.name}
                    name={tag.display_name}
                    isChosen={chosen.includes(tag)}
                    onPress={() => toggle(tag)}
                  />
                ))}
              </View>
            ))}
          </Pager>
          {pages.length > 1 && <PagerDots count={pages.length} page={page} />}
        </View>
        <FormButton title={isSignUp ? '开启Quillet' : '确定'} isActive={chosen.length > 0} onPress={save} />
        {isSignUp && (
          <Touchable style={AuthFormStyles.skipBox} onPress={leave}>
            <Text style={AuthFormStyles.skipText}>跳过</Text>
          </Touchable>
        )}
      </FormPage>
    </BasePage>
  );
}

/**
 * The height of `tags` is fixed, 300 on a screen 390 wide, so the button below doesn't move when
 * the categories arrive.
 */
const styles = StyleSheet.create({
  tags: { height: Screen.width - 90, marginBottom: 30 },
  reload: { backgroundColor: 'transparent' },
  page: { alignSelf: 'center' },
});
