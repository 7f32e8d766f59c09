namespace Corvane;

/// <summary>The components of a kind on an object and below it, hidden ones included, as they are when first asked for.</summary>
public sealed class CachedComponents<TComponent>(Component componentOwner) where TComponent : class
{
    public TComponent[] Components => field ??= componentOwner.Object.AllBelow<TComponent>(inactive: true).ToArray();

    public static implicit operator TComponent[](CachedComponents<TComponent> cached) => cached.Components;
}
