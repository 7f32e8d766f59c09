namespace Corvane.Gui;

/// <summary>Takes pictures of objects of the game world for screens. Each picture is taken only once and then shared. At most one is taken per frame.</summary>
/// <remarks>The caller must release each picture with <see cref="ReleaseSprite"/>. <see cref="EntityImage"/> does this automatically.</remarks>
public sealed class UIPrefabRenderManager : Component, IUpdate
{
    /// <summary>The time between two searches for unused pictures, in seconds.</summary>
    const float CollectInterval = 30;

    static UIPrefabRenderManager? s_instance;

    readonly Queue<(string Key, SceneObject Thing, Action<Sprite> Done)> _queue = [];
    readonly Dictionary<string, Sprite> _cache = [];

    /// <summary>The number of current uses of each picture.</summary>
    readonly Dictionary<Sprite, int> _counts = [];

    SnapshotCamera? _camera;

    public static UIPrefabRenderManager Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("Snapshots").Add(new UIPrefabRenderManager()));

    /// <summary>Decreases the use count of a picture. Unused pictures are deleted later.</summary>
    /// <returns>False if the picture wasn't taken by this class.</returns>
    public static bool ReleaseSprite(Sprite? sprite)
    {
        if (sprite == null || s_instance.Alive() is not { } manager || !manager._counts.TryGetValue(sprite, out int count))
            return false;
        manager._counts[sprite] = Math.Max(0, count - 1);
        return true;
    }

    /// <summary>Increases the use count of a picture. Pictures in use aren't deleted.</summary>
    internal static void AddUse(Sprite? sprite)
    {
        if (sprite != null && s_instance.Alive() is { } manager && manager._counts.TryGetValue(sprite, out int count))
            manager._counts[sprite] = count + 1;
    }

    /// <summary>Takes a picture of an object.</summary>
    /// <param name="done">Called with the picture: immediately if it already exists, otherwise later.</param>
    public void TakeScreenshot(AssetReferenceGameObject reference, Action<Sprite> done, PictureChange? prepare = null)
    {
        // Requests share a picture if both the template and the change to the object are the same.
        string key = prepare == null ? reference.guid : $"{reference.guid} {prepare.Name}";
        if (TryGetFromCache(key) is { } known)
            done(known);
        else
            Build(key, reference.guid, done, prepare).Forget();
    }

    /// <summary>Takes a picture of an existing object in its current pose.</summary>
    /// <param name="done">Called with the picture: immediately if it already exists, otherwise later.</param>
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
            var sprite = (_camera ??= new(Object.Scene!)).TakeAndDestroy(thing);
            sprite.Name = key;
            _cache[key] = sprite;
            _counts[sprite] = 1;
            done(sprite);
            return;
        }
        Enabled = false;
    }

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
            // A restart of the game cancels this wait. Wait.RealSeconds would keep the destroyed manager in memory until it ends.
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

    /// <summary>Returns an existing picture and increases its use count. Returns null if there is no picture for this key.</summary>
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

/// <summary>A change to an object before its picture is taken.</summary>
/// <param name="Name">The name of the change. Pictures of the same template with the same change are shared.</param>
/// <param name="Apply">Changes the object, which isn't in a scene yet.</param>
public sealed record PictureChange(string Name, Func<SceneObject, Task> Apply);
