namespace Corvane;

/// <summary>Shows only the last requested asset if loads overlap: <c>_pictures.Show(this, App.Assets.LoadAsync&lt;Sprite&gt;(name), SetSprite)</c>.</summary>
public sealed class NewestLoad
{
    readonly InterruptibleProcess _requests = new();

    /// <summary>Cancels the current load, so that its result isn't shown.</summary>
    public void Cancel() => _requests.Interrupt();

    /// <summary>Waits for a load, and shows the result unless something else was requested in the meantime.</summary>
    /// <param name="owner">The component that shows the result. If it is destroyed or the game restarts, nothing is shown.</param>
    /// <param name="load">The load, which has already started.</param>
    /// <param name="discard">Called with the result if it isn't shown.</param>
    /// <returns>Whether the result was shown.</returns>
    public async Task<bool> Show<T>(Component owner, Task<T> load, Action<T> show, Action<T>? discard = null)
    {
        var request = _requests.New();
        var run = GameRun.Current;
        var thing = await load;
        bool isWanted = !request.interrupted && !owner.IsDestroyed && !run.IsOver;
        (isWanted ? show : discard)?.Invoke(thing);
        return isWanted;
    }
}
