using System.Diagnostics.CodeAnalysis;

namespace Corvane.Gui;

/// <summary>Builds a layout part by part with method calls: <c>gui.VerticalGroup()</c>, then <c>Text(...)</c>, <c>Button(Buy).Text(...)</c>.</summary>
/// <remarks>
/// Intended for simple screens and labels. Write screens that players see every day as a tree of components from the kit.
/// In all methods, <c>style</c> creates the part. Null uses the template from <see cref="set"/>. Parts that lack the expected component are added, too.
/// </remarks>
/// <param name="style">The templates for the parts. Null uses <see cref="ProtoGuiStyle.Default"/>.</param>
public sealed partial class ProtoGui(UIRect target, ProtoGuiStyle? style = null) : LayoutContent(target)
{
    const float PanelPadding = 20, SpaceSize = 20;

    /// <summary>The parent of new parts: the content of a scroll view or button, otherwise the group itself, which is <c>target</c>.</summary>
    UIRect _childTarget = target;

    /// <summary>The set of templates for new parts. Groups use that of their parent.</summary>
    public ProtoGuiStyle set { get; } = style ?? ProtoGuiStyle.Default;

    /// <summary>Adds any part. The other methods add parts of a certain type.</summary>
    public UIRect Element(Func<SceneObject> style) => _childTarget.Object.AddChild(style()).Rect;

    public LayoutContent<T> Element<T>(Func<SceneObject> style) where T : class => new(Element(style));

    /// <summary>Adds a part that can contain others, and returns an object that adds them.</summary>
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

    /// <summary>Sets the padding between the edges of the group and its parts. Works only for rows and columns.</summary>
    public void MakeOffsets(Edges offset) => target.Object.Get<LineGroup>()?.Padding = offset;

    /// <summary>Sets whether the group and its parts receive pointer events.</summary>
    public void EnableRaycast(bool enabled) => target.Object.GetOrAdd<CanvasGroup>().TakesPointers = enabled;

    /// <summary>Adds a text.</summary>
    /// <param name="color">The colour. By default, it comes from the template or, on a button, is chosen to be readable.</param>
    /// <param name="size">The font size. 0 keeps that of the template.</param>
    /// <param name="shadow">Whether the text has a dark outline, which makes light letters readable on any background.</param>
    /// <param name="align">The alignment, or null for the centre. Texts with another alignment take up all available width.</param>
    public LayoutContent<LText> Text(
        LString? text = null, Func<SceneObject>? style = null, Color color = default, float size = 0, bool shadow = false, Vector2? align = null)
    {
        var content = Element<LText>(style ?? set.text);
        if (content.value is not { } shown)
            return content;
        if (text != null)
            shown.text = text;
        var label = shown.label;
        if (size != 0)
            label.FontSize = size;
        if (color != default)
            label.Color = color;
        else if (target.Object.Get<ProtoGuiButton>() is { } button)
            label.On(button.Tone);
        if (shadow)
            label.WithOutline(Palette.Cocoa);
        var centre = new Vector2(.5f);
        label.Align = align ?? centre;
        if (label.Align != centre)
            content.FlexWidth();
        return content;
    }

    public LayoutContent<Image> Image(Sprite? sprite = null, Func<SceneObject>? style = null)
    {
        var content = Element<Image>(style ?? set.image);
        if (sprite != null)
            content.value?.Sprite = sprite;
        return content;
    }

    /// <summary>Adds an image that fills the group, behind all parts that are added later.</summary>
    public LayoutContent<Image> BackgroundImage(Sprite? sprite = null) => Image(sprite, set.backgroundImage);

    /// <summary>Adds a panel that fills the group. Call this before adding other parts, because they must be in front of it.</summary>
    /// <param name="offsets">The padding between the edges of the panel and the parts. Null uses the default padding.</param>
    public LayoutContent<ShapeImage> PanelBackground(Edges? offsets = null, Func<SceneObject>? style = null)
    {
        MakeOffsets(offsets ?? PanelPadding);
        return Element<ShapeImage>(style ?? set.panelBackground);
    }

    /// <summary>Adds an icon.</summary>
    /// <param name="size">The width and height, in UI units. 0 keeps those of the template.</param>
    public LayoutContent<Image> Icon(float size = 0, Icon? icon = null)
    {
        var content = Image(icon.GetSprite(), set.icon);
        if (size > 0)
            content.Size(size, size);
        return content;
    }

    /// <summary>Adds a model of the game world.</summary>
    /// <param name="size">The size in UI units. Zero keeps the default size.</param>
    public LayoutContent<UIPrefabView> PrefabView(AssetReferenceGameObject? view = null, Vector2 size = default)
    {
        var content = Element<UIPrefabView>(set.prefabView);
        if (view != null)
            content.value?.Set(view);
        if (size.X > 0 || size.Y > 0)
            content.Size(size.X, size.Y);
        return content;
    }

    /// <summary>Adds an empty part, whose size the caller sets.</summary>
    /// <remarks>Has no effect in scroll views and buttons, because the part isn't added to their content. Add a group there, and call this on it.</remarks>
    public LayoutContent SpaceFiller() => new(target.Object.AddChild(new Panel { Object = { Name = "Space" } }).Rect);

    public void Space(float amount = SpaceSize) => SpaceFiller().Size(amount, amount);

    /// <summary>Adds an empty part that takes up all remaining space.</summary>
    public void FlexibleSpace() => SpaceFiller().FlexWidth().FlexHeight();

    /// <summary>Finds the first component of this type in the group. Returns false if there is none.</summary>
    public bool TryGetValue<T>([NotNullWhen(true)] out T? value) where T : class
    {
        value = target.Object.GetBelow<T>();
        return value != null;
    }

    /// <summary>Does the same as <see cref="TryGetValue{T}"/>, but returns this instance, so that further calls can be chained.</summary>
    public ProtoGui Extract<T>(out T? value) where T : class
    {
        TryGetValue(out value);
        return this;
    }

    public void Destroy() => target.Object.Destroy();
}
