namespace Engine;

/// <summary>Implemented by components that keep a reference to a component of an ancestor. For example, renderers keep one to their <see cref="RenderGroup"/>.</summary>
internal interface IWatchesParents
{
    /// <summary>Called after the component's object or an ancestor was moved to another parent while the object was live. The component can then search its new ancestors.</summary>
    void OnParentsChanged();
}
