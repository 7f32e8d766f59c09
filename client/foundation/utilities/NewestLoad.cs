namespace Corvane;

/// <summary>Shows what was asked for last, whatever comes first: <c>_pictures.Show(this, App.Assets.LoadAsync&lt;Sprite&gt;(name), SetSprite)</c>.</summary>
public sealed class NewestLoad
{
    readonly InterruptibleProcess _requests = new();

    /// <summary>What is on its way isn't shown.</summary>
    public void Cancel() => _requests.New();

    /// <param name="owner">When it is gone, or the game begins anew, nothing is shown any more.</param>
    /// <param name="load">What is on its way.</param>
    /// <param name="show">Gets it, unless something else was asked for meanwhile.</param>
    /// <param name="discard">Gets it otherwise.</param>
    /// <returns>Whether it is shown.</returns>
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
