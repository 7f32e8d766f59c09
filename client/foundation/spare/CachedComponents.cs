namespace Corvane;

/// <summary>Finds the components of a type on an object and below it, including inactive ones. Searches only once, on first access.</summary>
public sealed class CachedComponents<TComponent>(Component componentOwner) where TComponent : class
{
    public TComponent[] Components => field ??= componentOwner.Object.AllBelow<TComponent>(inactive: true).ToArray();

    public static implicit operator TComponent[](CachedComponents<TComponent> cached) => cached.Components;
}
