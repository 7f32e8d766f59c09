namespace Engine;

/// <summary>Implemented by components that remember something that they found on an ancestor. For example, renderers remember their <see cref="RenderGroup"/>.</summary>
internal interface IWatchesParents
{
    /// <summary>Called after the component's object or an ancestor was moved to another parent, if the object was live before and after. Otherwise, the usual hooks are enough.</summary>
    void OnParentsChanged();
}
