namespace Corvane.Gui;

/// <summary>A part of a layout, together with one of its components.</summary>
public sealed class LayoutContent<T>(UIRect target) : LayoutContent(target) where T : class
{
    /// <summary>The component, or null if the part has no component of this type.</summary>
    public T? value { get; } = target.Object.Get<T>();

    public static implicit operator T?(LayoutContent<T> content) => content.value;

    /// <summary>Returns the component as an out parameter, so that further calls can be chained.</summary>
    public LayoutContent Extract(out T? value)
    {
        value = this.value;
        return this;
    }
}
