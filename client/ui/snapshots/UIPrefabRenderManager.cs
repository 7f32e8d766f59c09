namespace Corvane.Gui;

/// <summary>Makes pictures of things of the world for screens. Each is made once, at most one in a frame, and shared by all who show it.</summary>
/// <remarks>Whoever gets a picture gives it back with <see cref="ReleaseSprite"/>. <see cref="EntityImage"/> does so by itself.</remarks>
public sealed class UIPrefabRenderManager : Component, IUpdate
{
    /// <summary>Seconds between two looks for pictures that nobody shows.</summary>
    const float CollectInterval = 30;

    static UIPrefabRenderManager? s_instance;

    readonly Queue<(string Key, SceneObject Thing, Action<Sprite> Done)> _queue = [];
    readonly Dictionary<string, Sprite> _cache = [];

    /// <summary>In how many places each picture is shown.</summary>
    readonly Dictionary<Sprite, int> _counts = [];

    SnapshotCamera? _camera;

    public static UIPrefabRenderManager Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("Snapshots").Add(new UIPrefabRenderManager()));

    /// <summary>One place less shows the picture.</summary>
    /// <returns>False if it was made elsewhere.</returns>
    public static bool ReleaseSprite(Sprite? sprite)
    {
        if (sprite == null || s_instance.Alive() is not { } manager || !manager._counts.TryGetValue(sprite, out int count))
            return false;
        manager._counts[sprite] = Math.Max(0, count - 1);
        return true;
    }

    /// <summary>One place more shows the picture.</summary>
    internal static void AddUse(Sprite? sprite)
    {
        if (sprite != null && s_instance.Alive() is { } manager && manager._counts.TryGetValue(sprite, out int count))
            manager._counts[sprite] = count + 1;
    }

    /// <param name="reference">Template of the thing.</param>
    /// <param name="done">Gets the picture: at once if there is one already, or else in one of the next frames.</param>
    /// <param name="prepare">Can change the thing before its picture is taken.</param>
    public void TakeScreenshot(AssetReferenceGameObject reference, Action<Sprite> done, PictureChange? prepare = null)
    {
        // All who ask for the same template get the same picture, unless they change it.
        string key = prepare == null ? reference.guid : $"{reference.guid} {prepare.Name}";
        if (TryGetFromCache(key) is { } known)
            done(known);
        else
            Build(key, reference.guid, done, prepare).Forget();
    }

    /// <summary>The same for something as it looks now.</summary>
    public void TakeScreenshot(SceneObject thing, Action<Sprite> done)
    {
        string key = $"{thing.Name}_{thing.Id}";
        if (TryGetFromCache(key) is { } known)
            done(known);
        else
            AddToQueue(key, ScreenPose.Copy(thing), done);
    }

    public void Update()
    {
        while (_queue.TryDequeue(out var next))
        {
            var (key, thing, done) = next;
            if (TryGetFromCache(key) is { } known)
            {
                thing.Destroy();
                done(known);
                continue;
            }
            var sprite = (_camera ??= new(Object.Scene!)).Take(thing);
            sprite.Name = key;
            _cache[key] = sprite;
            _counts[sprite] = 1;
            done(sprite);
            return;
        }
        Enabled = false;
    }

    /// <summary>Frees the pictures that nobody shows.</summary>
    public void GarbageCollect()
    {
        foreach (var (sprite, count) in _counts)
            if (count == 0)
                Remove(sprite);
    }

    protected override void OnCreate() => CollectAgainAndAgain().Forget();

    protected override void OnDestroy()
    {
        if (s_instance == this)
            s_instance = null;
        foreach (var sprite in _counts.Keys)
            Remove(sprite);
        while (_queue.TryDequeue(out var waiting))
            waiting.Thing.Destroy();
    }

    async Task CollectAgainAndAgain()
    {
        while (!IsDestroyed)
        {
            GarbageCollect();
            // On the game's schedule: a restart drops it.
            await CollectInterval;
        }
    }

    async Task Build(string key, string template, Action<Sprite> done, PictureChange? prepare)
    {
        var thing = await App.Assets.BuildAsync(template);
        if (prepare != null)
            await prepare.Apply(thing);
        AddToQueue(key, thing, done);
    }

    void AddToQueue(string key, SceneObject thing, Action<Sprite> done)
    {
        if (IsDestroyed)
        {
            thing.Destroy();
            return;
        }
        _queue.Enqueue((key, thing, done));
        Enabled = true;
    }

    /// <summary>Counts as a use.</summary>
    Sprite? TryGetFromCache(string key)
    {
        var sprite = _cache.GetValueOrDefault(key);
        AddUse(sprite);
        return sprite;
    }

    void Remove(Sprite sprite)
    {
        _counts.Remove(sprite);
        _cache.Remove(sprite.Name);
        sprite.Texture.Dispose();
        sprite.Dispose();
    }
}

/// <summary>What is changed about a thing before its picture is taken.</summary>
/// <param name="Name">Things of the same template that are changed under the same name share their picture.</param>
/// <param name="Apply">Gets the thing, as a loose tree.</param>
public sealed record PictureChange(string Name, Func<SceneObject, Task> Apply);
