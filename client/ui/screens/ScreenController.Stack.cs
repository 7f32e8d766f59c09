namespace Corvane.Gui;

// The stack of open screens, questions about it, and the queue in which it is changed.
public sealed partial class ScreenController
{
    /// <summary>The open screens, starting with the lowest one.</summary>
    readonly List<UIScreen> _stack = [];

    readonly OperationQueue _changes = new();

    /// <summary>Whether a screen is opening or closing. Clicks must not open another screen then, because they were meant for the previous view.</summary>
    public bool InTransition => _changes.IsBusy;

    public bool IsSceneBlocked => _stack.Exists(BlocksClicks);

    /// <summary>Whether a large screen is open that replaces the world and the HUD with a blurred picture.</summary>
    public bool IsWorldBlurred => _stack.Exists(screen => screen.fade != null);

    /// <summary>Whether the game is restarting, or has restarted. Screens lose their data before they are destroyed, so exceptions aren't errors.</summary>
    bool HasRestarted => IsDestroyed || GameRun.Current.IsLoading;

    /// <summary>Returns the sorting order of a screen at an index of the stack. The orders up to the next screen belong to its further canvases.</summary>
    public static int GetSortingOrder(int layer) => 10 * layer;

    /// <summary>Returns the top screen, or null if none is open.</summary>
    public UIScreen? Peek() => _stack.LastOrDefault();

    public T? GetTopScreen<T>() where T : UIScreen => Peek() as T;

    public bool IsScreen<T>() where T : UIScreen => Peek() is T;

    public bool HasInStack(UIScreen screen) => _stack.Contains(screen);

    public bool HasInStack<T>() where T : class => _stack.Exists(screen => screen is T);

    /// <summary>Returns whether another open screen covers the whole window.</summary>
    public bool HasFullScreenBehind(UIScreen screen) => _stack.Exists(other => other != screen && other.screenControlMode == UIScreen.ScreenControlMode.Full);

    /// <summary>Returns whether the HUD is visible behind a screen. Other open screens can cover it, or replace it with a blurred picture.</summary>
    public bool HasCountersBehind(UIScreen screen) => !HasFullScreenBehind(screen) && !_stack.Exists(other => other != screen && other.fade != null);

    /// <summary>Returns whether a screen above this one blocks clicks on it.</summary>
    public bool IsCovered(UIScreen screen) => HasInStack(screen) && _stack.FindLastIndex(BlocksClicks) > _stack.IndexOf(screen);

    static bool BlocksClicks(UIScreen screen) => screen.screenControlMode != UIScreen.ScreenControlMode.None;

    /// <summary>Changes the stack when all earlier changes have ended.</summary>
    /// <remarks>If the game restarts in the meantime, the result is an <see cref="OperationCanceledException"/>, which isn't logged as an error.</remarks>
    Task<T> Queue<T>(Func<Task<T>> change) => _changes.Add(async () =>
    {
        CheckAlive();
        try
        {
            return await RunAndActivateTop(change);
        }
        catch (Exception failure) when (HasRestarted && failure is not OperationCanceledException)
        {
            throw new OperationCanceledException("The game has restarted, so the screen has lost its data.", failure);
        }
    });

    Task Queue(Func<Task> change) => Queue(async () =>
    {
        await change();
        return true;
    });

    /// <summary>Runs a change. Afterwards, the top screen is active, even if the change has failed.</summary>
    async Task<T> RunAndActivateTop<T>(Func<Task<T>> change)
    {
        try
        {
            return await change();
        }
        finally
        {
            // The screen above this one has closed or couldn't be opened.
            if (!IsDestroyed && Peek() is { opened: true, active: false } top)
                await top.OnActivate(push: false);
        }
    }

    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted, so its screens no longer exist.");
    }
}
