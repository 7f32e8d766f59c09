namespace Engine;

/// <summary>Implemented by components that play clips. The clips also run while the object isn't visible or an ancestor is inactive.</summary>
interface IAnimation
{
    /// <summary>Whether the component is enabled, in a scene and not destroyed.</summary>
    bool CanRun { get; }

    void Step();

    /// <summary>Called when <see cref="CanRun"/> has become false.</summary>
    void Stop();
}
