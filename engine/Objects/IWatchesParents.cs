namespace Engine;

/// <summary>Implemented by components that keep a reference to a component of an ancestor, as renderers do to their <see cref="RenderGroup"/>.</summary>
internal interface IWatchesParents
{
    /// <summary>Called after the component's live object or an ancestor got another parent. The component can then search its new ancestors.</summary>
    void OnParentsChanged();
}
