using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A screen or popup. The <see cref="ScreenController"/> opens and closes it.</summary>
public abstract class UIScreen : UIComponent, ILockable
{
    readonly CanvasGroup _group = new();
    readonly TaskCompletionSource _closed = new();
    int _locks;

    protected UIScreen()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [_group];
    }

    /// <summary>Ends when the screen has closed.</summary>
    public Task Closed => _closed.Task;

    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        _locks++;
        _group.Interactable = false;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => _group.Interactable = --_locks == 0;

    public void Close() => ScreenController.Instance.PopScreen(this).Forget();

    protected override void OnEnable()
    {
        App.Window.Resized += Arrange;
        OwnWhileEnabled(() => App.Window.Resized -= Arrange);
        Arrange();
    }

    /// <summary>Fits the screen to the size of the window: before it opens, and whenever that changes.</summary>
    protected virtual void Arrange() { }

    protected internal virtual Task OnOpen() => Task.CompletedTask;

    /// <summary>It is the top screen now: just opened, or the one above has closed.</summary>
    protected internal virtual void OnActivate() { }

    /// <summary>It closes, or another screen opens above it.</summary>
    protected internal virtual void OnDeactivate() { }

    protected internal virtual Task OnClose() => Task.CompletedTask;

    /// <summary>In units of the screens' canvas.</summary>
    protected static float ScreenWidth => App.Window.Size.X / MathF.Min(App.Window.Size.X / KitCanvas.Narrowest.X, App.Window.Size.Y / KitCanvas.Narrowest.Y);

    /// <summary>The scale at which something so wide fits the window: 1, but for narrow ones.</summary>
    protected static float FitWidth(float width) => MathF.Min(1, (ScreenWidth - 24) / width);

    internal void SetClosed() => _closed.TrySetResult();
}
