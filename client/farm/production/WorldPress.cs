using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A press on the world beside a panel with tools. The panel creates this object, and calls <see cref="End"/> when the press ends.</summary>
/// <param name="point">The position at which the press began, in screen pixels.</param>
/// <param name="target">The object under the pointer at that time, or null. The camera may move afterwards.</param>
public sealed class WorldPress(Vector2 point, IDefaultTapHandler? target)
{
    readonly TaskCompletionSource<bool> _end = new();

    public Vector2 Point => point;
    public IDefaultTapHandler? Target => target;

    /// <summary>The time at which the press began, on the clock of <see cref="Pointers.Now"/>.</summary>
    public double Since { get; } = App.Pointers.Now;

    /// <summary>Completes with true when the pointer is released, or with false when something else ends the press, such as a drag of the camera.</summary>
    /// <remarks>May never complete: the panel isn't told how a press ends if it closes first, or if another screen opens above it.</remarks>
    public Task<bool> Ended => _end.Task;

    /// <summary>Whether the press still lasts or has ended with a release. Without a tool, that is a click, because the camera takes over drags.</summary>
    /// <remarks>Without a reported end, the press counts as held while any pointer is down. That can also be a later press.</remarks>
    public bool IsHeldOrClick => Ended.IsCompleted ? Ended.Result : WorldController.Touch != null;

    /// <summary>Whether a second click on the same object is ignored, because the press has used a tool.</summary>
    public bool IgnoresSecondClick { get; set; }

    /// <summary>Completes <see cref="Ended"/>. Does nothing if the press has already ended.</summary>
    /// <remarks>If the panel ignores the second click of a double click, it calls this again on the first one when the second one ends.</remarks>
    public void End(bool isReleased) => _end.TrySetResult(isReleased);
}
