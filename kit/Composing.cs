namespace Corvane.Kit;

/// <summary>Short forms that put components together.</summary>
public static class Composing
{
    /// <summary>Creates a picture of a shape that doesn't react to the pointer.</summary>
    public static ShapeImage Drawn(this DrawnShape shape) => new() { Shape = shape, TakesPointers = false };

    /// <summary>Adds components to the end of a component's children.</summary>
    public static void Add(this UIComponent parent, params ReadOnlySpan<UIComponent> things)
    {
        foreach (var thing in things)
            parent.Object.AddChild(thing);
    }

    /// <summary>Replaces all children of a component.</summary>
    public static void Refill(this UIComponent parent, params IEnumerable<UIComponent> things)
    {
        parent.Object.DestroyChildren();
        foreach (var thing in things)
            parent.Object.AddChild(thing);
    }

    /// <summary>Shows one of several components and hides the others. Null hides all of them.</summary>
    public static void ShowOnly(this IEnumerable<UIComponent> things, UIComponent? shown)
    {
        foreach (var thing in things)
            thing.Object.Active = thing == shown;
    }
}
