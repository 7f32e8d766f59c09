namespace Corvane.Gui;

/// <summary>The same, with the component that matters.</summary>
public sealed class LayoutContent<T>(UIRect target) : LayoutContent(target) where T : class
{
    /// <summary>Null if the template has no such component.</summary>
    public T? value { get; } = target.Object.Get<T>();

    public static implicit operator T?(LayoutContent<T> content) => content.value;

    /// <summary>Hands the component out in the middle of a chain of calls.</summary>
    public LayoutContent Extract(out T? value)
    {
        value = this.value;
        return this;
    }
}
