namespace Corvane.Gui;

/// <summary>Takes pictures of objects of the game world for screens. Each picture is taken only once and then shared. At most one is taken per frame.</summary>
/// <remarks>
/// Each picture that a caller receives counts as one use, which the caller must end with <see cref="ReleaseSprite"/>. <see cref="EntityImage"/> does this
/// automatically. When the game restarts, all pictures are deleted, and requests that are still waiting are never answered.
/// </remarks>
public sealed class UIPrefabRenderManager : Component, IUpdate
{
    /// <summary>The time between two searches for unused pictures, in seconds.</summary>
    const float CollectInterval = 30;

    static UIPrefabRenderManager? s_instance;

    readonly SpriteCache _pictures = new();

    /// <summary>The waiting requests, each with an object that only exists for its picture.</summary>
    readonly Queue<(string Key, SceneObject Thing, Action<Sprite> Done)> _queue = [];

    SnapshotCamera? _camera;

    public static UIPrefabRenderManager Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("Snapshots").Add(new UIPrefabRenderManager()));

    /// <summary>Decreases the use count of a picture. Unused pictures are deleted later.</summary>
    /// <returns>False if the picture wasn't taken by this class.</returns>
    public static bool ReleaseSprite(Sprite? sprite) => sprite != null && s_instance.Alive() is { } manager && manager._pictures.Release(sprite);

    /// <summary>Increases the use count of a picture. Does nothing if the picture wasn't taken by this class.</summary>
    internal static void AddUse(Sprite? sprite)
    {
        if (sprite != null)
            s_instance.Alive()?._pictures.AddUse(sprite);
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

    /// <summary>Takes a picture of an existing object in its current pose. If there already is a picture of this object, that one is used again.</summary>
    public void TakeScreenshot(SceneObject thing, Action<Sprite> done)
    {
        string key = $"{thing.Name}_{thing.Id}";
        if (TryGetFromCache(key) is { } known)
            done(known);
        else
            AddToQueue(key, ScreenPose.Copy(thing), done);
    }

    /// <summary>Answers waiting requests until a new picture had to be taken. The others wait for the next frame.</summary>
    public void Update()
    {
        while (_queue.TryDequeue(out var request))
        {
            // An earlier request may have been for the same picture.
            if (TryGetFromCache(request.Key) is { } known)
            {
                request.Thing.Destroy();
                request.Done(known);
                continue;
            }
            _camera ??= new(Object.Scene!);
            var sprite = _camera.TakeAndDestroy(request.Thing);
            sprite.Name = request.Key;
            _pictures.Add(sprite);
            request.Done(sprite);
            return;
        }
        Enabled = false;
    }

    public void GarbageCollect() => _pictures.DeleteUnused();

    protected override void OnCreate() => CollectRegularly().Forget();

    protected override void OnDestroy()
    {
        if (s_instance == this)
            s_instance = null;
        _pictures.Dispose();
        while (_queue.TryDequeue(out var waiting))
            waiting.Thing.Destroy();
    }

    async Task CollectRegularly()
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
    Sprite? TryGetFromCache(string key) => _pictures.Use(key);
}

/// <summary>A change to an object before its picture is taken.</summary>
/// <param name="Name">The name of the change. Pictures of the same template with the same change are shared.</param>
/// <param name="Apply">Changes the object, which isn't in a scene yet.</param>
public sealed record PictureChange(string Name, Func<SceneObject, Task> Apply);
