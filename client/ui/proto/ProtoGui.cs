using System.Diagnostics.CodeAnalysis;
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Builds a layout part by part: <c>gui.VerticalGroup()</c>, then <c>Text(...)</c>, <c>Button(Buy).Text(...)</c>. Parts lie in the order of the calls.</summary>
/// <remarks>For quick screens and labels. What players see every day is written as a tree with the parts of the kit.</remarks>
/// <param name="target">What it fills.</param>
/// <param name="style">Null is <see cref="ProtoGuiStyle.Default"/>.</param>
public sealed class ProtoGui(UIRect target, ProtoGuiStyle? style = null) : LayoutContent(target)
{
    const float PanelPadding = 20, SpaceSize = 20;

    readonly ToggleGroup _toggles = new();

    /// <summary>Where new parts come: inside of what scrolls and of buttons.</summary>
    UIRect _childTarget = target;

    /// <summary>Groups in it have the same one.</summary>
    public ProtoGuiStyle set { get; } = style ?? ProtoGuiStyle.Default;

    /// <param name="style">Makes the part.</param>
    public UIRect Element(Func<SceneObject> style) => _childTarget.Object.AddChild(style()).Rect;

    public LayoutContent<T> Element<T>(Func<SceneObject> style) where T : class => new(Element(style));

    /// <returns>Fills the group.</returns>
    public ProtoGui Group(Func<SceneObject> style, Edges? offset = null)
    {
        var group = new ProtoGui(Element(style), set);
        if (offset is { } padding)
            group.MakeOffsets(padding);
        return group;
    }

    public ProtoGui VerticalGroup(Edges? offset = null) => Group(set.vertical, offset);

    public ProtoGui HorizontalGroup(Edges? offset = null) => Group(set.horizontal, offset);

    public ProtoGui ScrollGroup(Func<SceneObject> style, Edges? offset = null)
    {
        var group = Group(style, offset);
        if (group.TryGetValue<ScrollView>(out var scroll) && scroll.Content is { } content)
            group._childTarget = content;
        return group;
    }

    public ProtoGui VerticalScrollGroup(Edges? offset = null) => ScrollGroup(set.verticalScroll, offset);

    public ProtoGui HorizontalScrollGroup(Edges? offset = null) => ScrollGroup(set.horizontalScroll, offset);

    /// <summary>Keeps its parts away from the edges, if it is a row or a column.</summary>
    public void MakeOffsets(Edges offset) => target.Object.Get<LineGroup>()?.Padding = offset;

    /// <param name="click">Added to what the template does.</param>
    /// <param name="style">Null is the usual button.</param>
    /// <param name="tone">Null keeps that of the template.</param>
    /// <returns>Fills the face of the button.</returns>
    public ProtoGui Button(Action? click = null, Func<SceneObject>? style = null, Tone? tone = null)
    {
        var group = Group(style ?? set.button);
        if (!group.TryGetValue<BlockControl>(out var button))
            return group;
        button.Clicked += click;
        button.Tone = tone ?? button.Tone;
        if (button is ProtoGuiButton { Content: var face })
            group._childTarget = face.Rect;
        return group;
    }

    /// <summary>Closes the screen.</summary>
    public void CloseButton(Func<SceneObject>? style = null) => Element(style ?? set.closeButton);

    /// <param name="text">Null leaves it empty.</param>
    /// <param name="style">Null is the usual text.</param>
    /// <param name="color">Null keeps that of the template, and is readable on a button.</param>
    /// <param name="size">0 keeps that of the template.</param>
    /// <param name="shadow">With a dark outline, so that light letters can be read everywhere.</param>
    /// <param name="align">Other texts than centred ones take all the width that there is.</param>
    public LayoutContent<LText> Text(LString? text = null, Func<SceneObject>? style = null, Color color = default, float size = 0, bool shadow = false, Vector2? align = null)
    {
        var content = Element<LText>(style ?? set.text);
        if (content.value is not { } shown)
            return content;
        if (text != null)
            shown.text = text;
        if (size != 0)
            shown.label.FontSize = size;
        if (color != default)
            shown.label.Color = color;
        else if (target.Object.Get<ProtoGuiButton>() is { } button)
            shown.label.On(button.Tone);
        if (shadow)
            shown.label.WithOutline(Palette.Cocoa);
        var middle = new Vector2(.5f);
        shown.label.Align = align ?? middle;
        if (shown.label.Align != middle)
            content.FlexWidth();
        return content;
    }

    /// <param name="prompt">Seen while nothing is typed.</param>
    /// <param name="style">Null is the usual field.</param>
    /// <param name="changeEvent">Gets what is typed.</param>
    public LayoutContent<UIInputField> Input(LString prompt, Func<SceneObject>? style = null, Action<string>? changeEvent = null)
    {
        var content = Element<UIInputField>(style ?? set.input);
        content.value?.onValueChanged += changeEvent;
        if (content.target.Object.GetBelow<InputField>()?.Hint is { } hint)
            _ = new LText(hint) { text = prompt };
        return content;
    }

    /// <summary>Whether it stops pointers.</summary>
    public void EnableRaycast(bool enabled) => target.Object.GetOrAdd<CanvasGroup>().TakesPointers = enabled;

    public LayoutContent<Image> Image(Sprite? sprite = null, Func<SceneObject>? style = null)
    {
        var content = Element<Image>(style ?? set.image);
        if (sprite != null)
            content.value?.Sprite = sprite;
        return content;
    }

    /// <summary>Lies behind all that is added to the group after it.</summary>
    public LayoutContent<Image> BackgroundImage(Sprite? sprite = null) => Image(sprite, set.backgroundImage);

    /// <summary>Makes a panel of the group. Call it before anything else is added.</summary>
    /// <param name="offsets">Between its edges and its parts.</param>
    /// <param name="style">Null is the usual panel.</param>
    public LayoutContent<ShapeImage> PanelBackground(Edges? offsets = null, Func<SceneObject>? style = null)
    {
        MakeOffsets(offsets ?? PanelPadding);
        return Element<ShapeImage>(style ?? set.panelBackground);
    }

    /// <param name="size">0 keeps that of the template.</param>
    /// <param name="icon">Null is set later.</param>
    public LayoutContent<Image> Icon(float size = 0, Icon? icon = null)
    {
        var content = Image(icon.GetSprite(), set.icon);
        if (size > 0)
            content.Size(size, size);
        return content;
    }

    /// <summary>Something of the world.</summary>
    /// <param name="view">Its template.</param>
    /// <param name="size">Null keeps that of the template.</param>
    public LayoutContent<UIPrefabView> PrefabView(AssetReferenceGameObject? view = null, Vector2 size = default)
    {
        var content = Element<UIPrefabView>(set.prefabView);
        if (view != null)
            content.value?.Set(view);
        if (size.X > 0 || size.Y > 0)
            content.Size(size.X, size.Y);
        return content;
    }

    /// <param name="grouped">Of all grouped ones in this group, one is on.</param>
    /// <param name="click">Is told whenever it changes.</param>
    /// <param name="style">Null is a tab.</param>
    /// <returns>Fills it.</returns>
    public ProtoGui Toggle(bool grouped, Action<bool>? click = null, Func<SceneObject>? style = null)
    {
        var group = Group(style ?? set.tab);
        if (!group.TryGetValue<Toggle>(out var toggle))
            return group;
        if (grouped)
            toggle.Group = _toggles;
        toggle.Changed += click;
        return group;
    }

    /// <param name="click">Gets the data whenever the tab is chosen.</param>
    /// <param name="data">What it stands for.</param>
    /// <param name="style">Null is the usual tab.</param>
    /// <returns>Fills it.</returns>
    public ProtoGui Tab<T>(Action<T> click, T data, Func<SceneObject>? style = null) => Toggle(grouped: true, isOn =>
    {
        if (isOn)
            click(data);
    }, style);

    public ProtoGui ProgressBar(out Bar? bar, Func<SceneObject>? style = null) => Group(style ?? set.progressbar).Extract(out bar);

    /// <summary>Counts down on a bar and in words. Give it a range.</summary>
    public DisplayTimer Timer(Bar? bar, LText? time)
    {
        var timer = new DisplayTimer { progressBar = new() { bar = bar, text = time, format = ProgressBarFormat.Timer }, Object = { Name = "Timer" } };
        timer.Rect.IgnoresLayout = true;
        return target.Object.AddChild(timer);
    }

    /// <summary>Takes room. How much, its rectangle tells.</summary>
    public LayoutContent SpaceFiller() => new(target.Object.AddChild(new Panel { Object = { Name = "Space" } }).Rect);

    public void Space(float amount = SpaceSize) => SpaceFiller().Size(amount, amount);

    /// <summary>Takes all room that is left over.</summary>
    public void FlexibleSpace() => SpaceFiller().FlexWidth().FlexHeight();

    /// <summary>The first component of its kind in what it has built.</summary>
    public ProtoGui Extract<T>(out T? value) where T : class
    {
        value = target.Object.GetBelow<T>();
        return this;
    }

    /// <inheritdoc cref="Extract{T}"/>
    public bool TryGetValue<T>([NotNullWhen(true)] out T? value) where T : class
    {
        value = target.Object.GetBelow<T>();
        return value != null;
    }

    /// <param name="tooltip">Hidden until it is shown.</param>
    /// <param name="position">Seen from what it explains.</param>
    /// <returns>Fills it further.</returns>
    public ProtoGui Tooltip<T>(out T tooltip, TooltipPosition position = TooltipPosition.LeftOrRight) where T : ProtoGuiTooltip, new()
    {
        tooltip = _childTarget.Object.AddChild(new T { position = position });
        var content = new ProtoGui(tooltip.Content.Rect, set);
        tooltip.Fill(content);
        return content;
    }

    /// <summary>Takes away everything that was built here.</summary>
    public void Destroy() => target.Object.Destroy();
}
