namespace Corvane.Story;

// The icon on the main screen with which the player starts the quest. After a while, it gets an exclamation mark.
public partial class ClientQuestBehaviour
{
    /// <summary>Whether the icon has appeared, so that <see cref="SetIconVisible"/> does nothing more.</summary>
    bool _iconVisible;

    /// <summary>Raised when the icon gets its exclamation mark.</summary>
    public event Action? OnNotifyEnabled;

    public virtual bool ShowIcon => false;

    /// <summary>Whether the icon has an exclamation mark.</summary>
    public bool NotifyEnabled { get; private set; }

    /// <summary>Called when the player clicks the icon or the quest's button in the journal.</summary>
    /// <returns>A task that completes when the quest's scenarios and screens have ended.</returns>
    public virtual Task OnIconClick() => Task.CompletedTask;

    /// <summary>Called when the icon is visible. If the player doesn't start the quest within 30 seconds, the icon gets an exclamation mark.</summary>
    public async Task SetIconVisible()
    {
        if (_iconVisible)
            return;
        _iconVisible = true;
        await 30f;
        if (IsDisposed)
            return;
        NotifyEnabled = true;
        OnNotifyEnabled?.Invoke();
    }
}
