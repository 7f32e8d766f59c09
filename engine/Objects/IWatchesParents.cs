namespace Engine;

/// <summary>Implemented by components that remember what they found above them: renderers their <see cref="RenderGroup"/> and <see cref="Canvas"/>.</summary>
internal interface IWatchesParents
{
    /// <summary>A live object above, or the component's own, got another parent. Called after the move.
    /// Going live or ceasing to be live isn't reported: the usual hooks do that.</summary>
    void OnParentsChanged();
}
