/*
 * Shows the same kind of text in five scripts, one section for each entry of the table. The
 * constructor sets the short line once with an outline and the long text twice, in different sizes
 * and widths, so that line breaks can be compared.
 */
namespace Corvane.Gallery;

[Template("Gallery/Text/Five scripts")]
public sealed class ScriptsPage : Page
{
    /// <summary>
    /// The name becomes the heading of the section. Each long text has a bold and a coloured part,
    /// so that tags are tried in every script.
    /// </summary>
    static readonly (string Name, string Line, string Text)[] Scripts =
    [
        ("Latin", "Fresh bread for Émile and Żaneta", "Harvest wheat, bake <b>bread</b> and send the <color=#E2574C>ship</color> before sunset. Almost there: a few things are still missing."),
        ("Cyrillic", "Свежий хлеб уже готов", "Соберите пшеницу, испеките <b>хлеб</b> и отправьте <color=#E2574C>корабль</color> до заката. Почти готово: не хватает всего нескольких вещей."),
        ("Japanese", "焼きたてのパンができました", "小麦を収穫して<b>パン</b>を焼き、日没までに<color=#E2574C>船</color>を出しましょう！「あと少し」です。足りないものがいくつかあります。"),
        ("Chinese", "新鲜面包做好了", "收获小麦，烤好<b>面包</b>，在日落之前让<color=#E2574C>船</color>出发。快好了：还差几样东西。"),
        ("Korean", "갓 구운 빵이 나왔어요", "밀을 수확하고 <b>빵</b>을 구워 해가 지기 전에 <color=#E2574C>배</color>를 보내세요. 거의 다 됐어요. 몇 가지가 아직 부족해요."),
    ];

    public ScriptsPage()
    {
        foreach (var (name, line, text) in Scripts)
            Add(name, Line(
                Wide(Lettering.Outlined(line, 46), 760),
                Wide(Lettering.Sentence(text, 28), 520),
                Wide(Lettering.Sentence(text, 20, Palette.Mocha), 420)));
    }

    /// <summary>
    /// Changes the label it is given and returns the same one, so that it can be used inside a
    /// list.
    /// </summary>
    static Label Wide(Label label, float width)
    {
        label.Rect.PreferredWidth = width;
        label.Align = new(0, .5f);
        return label;
    }
}
