import {useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import {RichTextInput} from '@/app/components/Input/RichTextInput/RichTextInput';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import type {GallerySection} from './Gallery';

/** The editor of the publish page. "阅读" shows its text as readers see it, "再次编辑" opens the text in a new editor. */
function Writing({title = '', content = ''}) {
  const editor = useRef<PublishEditor>(undefined);
  const [openings, setOpenings] = useState([{title, content}]);
  const [read, setRead] = useState('');
  const value = () => editor.current?.publishValue ?? {title: '', content: ''};
  return (
    <>
      <View style={styles.page}>
        <RichTextInput
          key={openings.length}
          initialValue={{title: openings[0].title, content: formatHtml(openings[0].content)}}
          refCallback={given => {
            editor.current = given;
            (globalThis as any).editor = given;
          }}
        />
      </View>
      <TouchButton onPress={() => setRead(value().content)}>
        <Text style={styles.button}>阅读</Text>
      </TouchButton>
      <TouchButton onPress={() => setOpenings([value(), ...openings])}>
        <Text style={styles.button}>再次编辑</Text>
      </TouchButton>
      <RichTextView content={formatHtml(read)} webViewHeight={50} />
    </>
  );
}

export const editorExamples: GallerySection = {name: 'editor', exhibits: {writing: () => <Writing />}};

const styles = StyleSheet.create({
  page: {height: PAGE_HEIGHT - NAV_BAR_HEIGHT},
  button: {padding: 10, textAlign: 'center', color: Colors.mainColor},
});
