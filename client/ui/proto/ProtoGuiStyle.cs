namespace Corvane.Gui;

/// <summary>The templates for the parts of a <see cref="ProtoGui"/>. Each property creates one part as a detached object.</summary>
public sealed class ProtoGuiStyle
{
    public static ProtoGuiStyle Default { get; } = new();

    public Func<SceneObject> button { get; init; } = () => new ProtoGuiButton();

    public Func<SceneObject> vertical { get; init; } = () => new Panel { With = [new Column { Gap = 12, Align = new(.5f) }] };

    public Func<SceneObject> horizontal { get; init; } = () => new Panel { With = [new Row { Gap = 12, Align = new(.5f) }] };

    public Func<SceneObject> verticalScroll { get; init; } = () =>
    {
        var content = new Panel { With = [new Column { Gap = 12, Align = new(.5f, 1), FitsHeight = true }], Rect = { Anchor = Anchor.FillTop, Margins = 0 } };
        return new ScrollView { Vertical = true, Content = content.Rect, With = [new TouchArea()], Rect = { Size = new(600, 400) } };
    };

    public Func<SceneObject> horizontalScroll { get; init; } = () =>
    {
        var content = new Panel
        {
            With = [new Row { Gap = 12, Align = new(0, .5f), FitsWidth = true }],
            Rect = { Anchor = new(default, new(0, 1), new(0, .5f)), Margins = 0 }
        };
        return new ScrollView { Horizontal = true, Content = content.Rect, With = [new TouchArea()], Rect = { Size = new(600, 200) } };
    };

    public Func<SceneObject> gridList { get; init; } = () => new Panel { With = [new Grid()] };

    public Func<SceneObject> listElement { get; init; } = () => new Panel { With = [new Column { Gap = 6, Align = new(.5f) }] };

    public Func<SceneObject> image { get; init; } = () => new Image { KeepsAspect = true, TakesPointers = false };

    public Func<SceneObject> icon { get; init; } = () =>
        new Image { KeepsAspect = true, TakesPointers = false, Rect = { PreferredWidth = 84, PreferredHeight = 84 } };

    public Func<SceneObject> prefabView { get; init; } = () => new UIPrefabView { Rect = { PreferredWidth = 200, PreferredHeight = 200 } };

    /// <summary>An image that fills its group. It is drawn behind parts that are added later.</summary>
    public Func<SceneObject> backgroundImage { get; init; } = () =>
        new Image { TakesPointers = false, Rect = { IgnoresLayout = true, Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>A paper panel with a rim. It fills its group, behind all parts that are added later.</summary>
    public Func<SceneObject> panelBackground { get; init; } = () =>
        new ShapeImage { Shape = new BlockShape(Tone.Milk, 28, 7), Rect = { IgnoresLayout = true, Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>A panel with a wooden frame. It fills its group, behind all parts that are added later.</summary>
    public Func<SceneObject> windowBackground { get; init; } = () =>
        new ShapeImage { Shape = new WoodPanelShape(48), Rect = { IgnoresLayout = true, Anchor = Anchor.Fill, Margins = 0 } };

    public Func<SceneObject> text { get; init; } = () => new LText(Lettering.Plain("", 30));

    /// <summary>A title board that overlaps the upper edge of its window.</summary>
    public Func<SceneObject> headerText { get; init; } = () => new LText(new TitleBoard("", 48) { Rect = { Shift = new(0, 44) } });

    public Func<SceneObject> closeButton { get; init; } = () => new RoundButton(Tone.Berry, "close")
    {
        With = [new CloseScreenButton()],
        Rect = { IgnoresLayout = true, Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-16, -12) },
    };

    public Func<SceneObject> tab { get; init; } = () =>
    {
        var back = new ShapeImage { Shape = new BlockShape(Tone.Milk, 22, 7) };
        var toggle = new Toggle { Changed = isOn => back.Shape = new BlockShape(isOn ? Tone.Honey : Tone.Milk, 22, 7) };
        return new Panel { With = [back, toggle, new Row { Gap = 10, Align = new(.5f), Padding = new(26, 14, 26, 21) }] };
    };

    public Func<SceneObject> progressbar { get; init; } = () => new Bar(Tone.Leaf);

    public Func<SceneObject> input { get; init; } = () => new UIInputField { activateOnShow = false };
}
