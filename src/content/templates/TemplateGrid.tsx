/*
 * Shows templates as a two-column grid that loads page by page, for a category, a search term or
 * the user's favourites. The tag decides which address is asked and whether a login is needed.
 * Pressing a tile opens the preview, which reports back a chosen template and, in the favourites,
 * a changed star, so that the grid can follow.
 */
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';

import type { TemplateRecord } from '@/api/templates';
import { NoData } from '@/kit/NoData';
import { useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import type { ListSettings } from '@/widgets/list/RowList.types';
import { PhotoTile, tileHeight } from '@/widgets/PhotoTile';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { applyTemplate, type TemplateTarget } from './chosenTemplate';
import { withPicture } from './templateGroups';
import { showTemplate } from './TemplatePreview';

interface Props extends TemplateTarget, Pick<ListSettings, 'onScroll'> {
  /** What to list: a category, the results for a search term, or the user's `favorites`. */
  tag: string;
  /** A view above the templates that scrolls with them. */
  header?: ReactElement;
}

/** The value of `tag` that lists the user's favourite templates. */
export const favorites = '收藏';

/** A list of templates in two columns. */
export function TemplateGrid({ tag, header, poemMode, onScroll, ...target }: Props) {
  const navigator = useNavigator();
  const isOwn = tag === favorites;
  // Only the favourites need an account; other tags can be listed without logging in.
  const isStranger = useUserId() === 0 && isOwn;
  const { list, loader, props } = usePagedList(
    async (page) => {
      const question = { page, tag, poemMode };
      const { templates = [] } = await ask(isOwn ? API.templates.favorites : API.templates.search, question);
      const items = withPicture(templates).map((template) => ({
        id: template.id,
        height: tileHeight(template),
        template,
      }));
      // Looks at the raw answer rather than at the items made from it, so paging goes on until the
      // service returns an empty page.
      return { items, hasMore: templates.length > 0 };
    },
    isStranger ? null : tag,
  );

  // In the favourites, taking the star away removes the tile at once, without another request.
  // Giving it back while the preview is still open reads the list again, because the tile is
  // already gone. Other lists pass no callback, as their contents don't depend on the star.
  const show = (template: TemplateRecord, shownCopy: string) =>
    showTemplate(
      {
        template,
        shownCopy,
        onChoose: (chosen) => applyTemplate(chosen, target, navigator),
        onFavorite: isOwn
          ? (isFavorite) => void (isFavorite ? loader.readAgain() : loader.remove(template.id))
          : undefined,
      },
      navigator,
    );

  // The header is rendered here too, so whatever the caller placed above the grid stays visible
  // while there are no templates. `EmptyList` receives the list and the loader, since being empty
  // may also mean that loading is under way or has failed.
  if (list.items.length === 0) {
    return (
      <>
        {header}
        {isStranger ? (
          <NoData text="登录后就能看到收藏的模板" button="登录" onReload={() => navigator.push('preLogin')} />
        ) : (
          <EmptyList list={list} loader={loader} text={isOwn ? '还没有收藏模板' : '没有搜索到模板'} />
        )}
      </>
    );
  }
  // The list takes a component for its header, so the element is wrapped in a function; without a
  // header, nothing is passed.
  return (
    <RefreshableView
      {...props}
      enableGrid
      numColumns={2}
      style={styles.list}
      footerHeight={50}
      onScroll={onScroll}
      ListHeaderComponent={header && (() => header)}
      renderItem={({ item: { template } }) => (
        <PhotoTile
          label={template.name}
          address={template.imageThumb}
          width={template.width}
          height={template.height}
          onPress={(shownCopy) => show(template, shownCopy)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1, backgroundColor: Theme.background } });
