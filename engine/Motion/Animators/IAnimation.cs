namespace Engine;

/// <summary>Plays clips: goes on while nothing of it is seen and while a parent is inactive.</summary>
interface IAnimation
{
    /// <summary>Switched on, in a scene, and not destroyed.</summary>
    bool CanRun { get; }

    void Step();

    /// <summary>It can no longer run.</summary>
    void Stop();
}
