using System.Runtime.CompilerServices;

namespace Corvane.Gui;

// Lets other code wait until the screen is closed: await screen. The compiler calls the methods below for this.
public abstract partial class UIScreen : INotifyCompletion
{
    /// <summary>Continues the waiting code. <see cref="EndClose"/> calls and clears this when the screen is hidden.</summary>
    /// <remarks>The screen below isn't active yet, so the waiting code can call LeaveFor before automatic screens open.</remarks>
    Action? _closeListeners;

    /// <summary>Whether there is nothing to wait for. This is also the case before the screen opens.</summary>
    public bool IsCompleted => !opened;

    public UIScreen GetAwaiter() => this;
    public void OnCompleted(Action continuation) => _closeListeners += continuation;
    public void GetResult() { }
}
