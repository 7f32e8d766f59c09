namespace Corvane.Gui;

/// <summary>The templates for the parts of a <see cref="ProtoGui"/>. Each property creates one part as a detached object.</summary>
public sealed class ProtoGuiStyle
{
    public static ProtoGuiStyle Default { get; } = new();

    // Groups, in which a ProtoGui arranges other parts.

    public Func<SceneObject> vertical { get; init; } = () => new Panel { With = [new Column { Gap = 12, Align = new(.5f) }] };
    public Func<SceneObject> horizontal { get; init; } = () => new Panel { With = [new Row { Gap = 12, Align = new(.5f) }] };
    public Func<SceneObject> verticalScroll { get; init; } = () =>
        Scroll(new Column { Gap = 12, Align = new(.5f, 1), FitsHeight = true }, Anchor.FillTop, new(600, 400));
    public Func<SceneObject> horizontalScroll { get; init; } = () =>
        Scroll(new Row { Gap = 12, Align = new(0, .5f), FitsWidth = true }, Anchor.FillLeft, new(600, 200));
    public Func<SceneObject> gridList { get; init; } = () => new Panel { With = [new Grid()] };
    public Func<SceneObject> listElement { get; init; } = () => new Panel { With = [new Column { Gap = 6, Align = new(.5f) }] };

    // Backgrounds, which fill their group, behind all parts that are added later.

    public Func<SceneObject> backgroundImage { get; init; } = () => new Image { TakesPointers = false }.OutsideLayout().In(Anchor.Fill);

    /// <summary>A paper panel with a rim.</summary>
    public Func<SceneObject> panelBackground { get; init; } = () =>
        new ShapeImage { Shape = new BlockShape(Tone.Milk, 28, 7) }.OutsideLayout().In(Anchor.Fill);

    /// <summary>A panel with a wooden frame.</summary>
    public Func<SceneObject> windowBackground { get; init; } = () =>
        new ShapeImage { Shape = new WoodPanelShape(48) }.OutsideLayout().In(Anchor.Fill);

    // Pictures and texts.

    /// <summary>An image that is as large as its sprite, unless the caller sets a size.</summary>
    public Func<SceneObject> image { get; init; } = () => new Image { KeepsAspect = true, TakesPointers = false };

    /// <summary>An image with a fixed size, so that all icons are equally large.</summary>
    public Func<SceneObject> icon { get; init; } = () =>
        new Image { KeepsAspect = true, TakesPointers = false, Rect = { PreferredWidth = 84, PreferredHeight = 84 } };

    public Func<SceneObject> prefabView { get; init; } = () => new UIPrefabView { Rect = { PreferredWidth = 200, PreferredHeight = 200 } };
    public Func<SceneObject> text { get; init; } = () => new LText(Lettering.Plain("", 30));

    /// <summary>A title board that overlaps the upper edge of its window.</summary>
    public Func<SceneObject> headerText { get; init; } = () => new LText(new TitleBoard("", 48) { Rect = { Shift = new(0, 44) } });

    // Controls.

    public Func<SceneObject> button { get; init; } = () => new ProtoGuiButton();
    public Func<SceneObject> closeButton { get; init; } = () =>
        new RoundButton(Tone.Berry, "close") { With = [new CloseScreenButton()] }.OutsideLayout().On(Anchor.TopRight, 16, 12);
    public Func<SceneObject> tab { get; init; } = () =>
    {
        var back = new ShapeImage { Shape = new BlockShape(Tone.Milk, 22, 7) };
        var toggle = new Toggle { Changed = isOn => back.Shape = new BlockShape(isOn ? Tone.Honey : Tone.Milk, 22, 7) };
        return new Panel { With = [back, toggle, new Row { Gap = 10, Align = new(.5f), Padding = new(26, 14, 26, 21) }] };
    };
    public Func<SceneObject> progressbar { get; init; } = () => new Bar(Tone.Leaf);

    /// <summary>An input field that receives the keyboard focus only when the player clicks it.</summary>
    public Func<SceneObject> input { get; init; } = () => new UIInputField { activateOnShow = false };

    /// <summary>Creates a scroll view with an empty row or column, which begins at an edge and grows with its parts.</summary>
    static ScrollView Scroll(LineGroup layout, Anchor edge, Vector2 size) => new()
    {
        Vertical = layout is Column,
        Horizontal = layout is Row,
        Content = new Panel { With = [layout] }.In(edge).Rect,
        With = [new TouchArea()],
        Rect = { Size = size },
    };
}
