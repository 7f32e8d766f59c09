using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A press on the world beside a panel with tools.</summary>
/// <param name="point">The position at which the press began, in screen pixels.</param>
/// <param name="target">The object under the pointer at that time, or null. The camera may move afterwards.</param>
public sealed class WorldPress(Vector2 point, IDefaultTapHandler? target)
{
    readonly TaskCompletionSource<bool> _end = new();

    public Vector2 Point => point;
    public IDefaultTapHandler? Target => target;

    /// <summary>The time at which the press began, on the clock of <see cref="Pointers.Now"/>.</summary>
    public double Since { get; } = App.Pointers.Now;

    /// <summary>True if the pointer is released, false if another gesture takes over. May never complete, for example if the panel closes.</summary>
    public Task<bool> Ended => _end.Task;

    /// <summary>Whether the press still lasts or was a click. Also asks the pointer, because nothing reports the end while another screen is open.</summary>
    public bool IsHeldOrClick => Ended.IsCompleted ? Ended.Result : WorldController.Touch != null;

    /// <summary>Whether a second click on the same object is ignored, because the press has used a tool.</summary>
    public bool IgnoresSecondClick { get; set; }

    /// <summary>Ends the press, if it hasn't ended yet. Also called at the end of later presses that are ignored.</summary>
    public void End(bool isClick) => _end.TrySetResult(isClick);
}
