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

    protected internal virtual Task OnOpen() => Task.CompletedTask;

    /// <summary>It is the top screen now: just opened, or the one above has closed.</summary>
    protected internal virtual void OnActivate() { }

    /// <summary>It closes, or another screen opens above it.</summary>
    protected internal virtual void OnDeactivate() { }

    protected internal virtual Task OnClose() => Task.CompletedTask;

    internal void SetClosed() => _closed.TrySetResult();
}
