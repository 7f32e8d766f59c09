namespace Engine;

/// <summary>Implemented by components that remember something that they found on an ancestor. For example, renderers remember their <see cref="RenderGroup"/>.</summary>
internal interface IWatchesParents
{
    /// <summary>Called after the component's object or an ancestor was moved to another parent and stayed live. Otherwise, only the usual hooks are called.</summary>
    void OnParentsChanged();
}
