/*
 * Pairs each animated property with a getter, setter and blend function, in shared descriptors
 * from which tweens are built. Tweens compete for a property by target and Identity, which is the
 * descriptor itself unless set.
 */
namespace Engine;

/// <summary>The properties that the methods of <see cref="Tweens"/> animate. The position of a rectangle and that of its object count as one.</summary>
static class TweenedProperties
{
    /// <summary>
    /// Shift pads z with 0 and drops it on writing, so that Shake can use Vector3 offsets for it as
    /// for Position.
    /// </summary>
    public static readonly TweenedProperty<SceneObject, Vector3>
        Position = new(thing => thing.Position, (thing, value) => thing.Position = value, Vector3.Lerp),
        WorldPosition = new(thing => thing.WorldPosition, (thing, value) => thing.WorldPosition = value, Vector3.Lerp) { Identity = Position },
        Scale = new(thing => thing.Scale, (thing, value) => thing.Scale = value, Vector3.Lerp),
        Shift = new(thing => new(thing.Rect.Shift, 0), (thing, value) => thing.Rect.Shift = value.AsVector2(), Vector3.Lerp);

    public static readonly TweenedProperty<SceneObject, Quaternion>
        Rotation = new(thing => thing.Rotation, (thing, value) => thing.Rotation = value, Quaternion.Slerp);

    /// <summary>
    /// Must stay below Position: static fields initialize in textual order, and a null Identity
    /// would silently fall back to this descriptor.
    /// </summary>
    public static readonly TweenedProperty<SceneObject, Vector2>
        RectPosition = new(thing => thing.Rect.Position, (thing, value) => thing.Rect.Position = value, Vector2.Lerp) { Identity = Position };

    public static readonly TweenedProperty<Graphic, Color>
        GraphicColor = new(graphic => graphic.Color, (graphic, value) => graphic.Color = value, Color.Lerp);

    public static readonly TweenedProperty<CanvasGroup, float>
        Alpha = new(group => group.Alpha, (group, value) => group.Alpha = value, float.Lerp);

    public static readonly TweenedProperty<Image, float>
        Fill = new(image => image.Fill, (image, value) => image.Fill = value, float.Lerp);
}
