namespace Engine;

/// <summary>Keeps sprites that were drawn during the game, and counts the uses of each one, so that unused sprites can be deleted.</summary>
/// <remarks>
/// Code that needs a sprite calls <see cref="Use"/>. If the result is null, it draws the sprite and calls <see cref="Add"/>. In both cases, it must call
/// <see cref="Release"/> when it no longer shows the sprite.
/// </remarks>
public sealed class SpriteCache : IDisposable
{
    readonly Dictionary<string, Sprite> _spritesByName = [];

    /// <summary>The number of current uses of each sprite.</summary>
    readonly Dictionary<Sprite, int> _uses = [];

    /// <summary>Adds a sprite under its name, with one use. From now on, the cache disposes the sprite and its texture.</summary>
    /// <param name="sprite">The sprite. No other sprite in the cache may have the same name, and the name must not change later.</param>
    public void Add(Sprite sprite)
    {
        _spritesByName[sprite.Name] = sprite;
        _uses[sprite] = 1;
    }

    /// <summary>Returns the sprite with this name and adds a use, or returns null if there is no such sprite.</summary>
    public Sprite? Use(string name)
    {
        var sprite = _spritesByName.GetValueOrDefault(name);
        if (sprite != null)
            AddUse(sprite);
        return sprite;
    }

    /// <summary>Adds a use, for example because a second image shows the same sprite. Does nothing if the sprite isn't in the cache.</summary>
    public void AddUse(Sprite sprite)
    {
        if (_uses.TryGetValue(sprite, out int count))
            _uses[sprite] = count + 1;
    }

    /// <summary>Ends a use. The sprite stays in the cache until <see cref="DeleteUnused"/> is called.</summary>
    /// <returns>False if the sprite isn't in the cache.</returns>
    public bool Release(Sprite sprite)
    {
        if (!_uses.TryGetValue(sprite, out int count))
            return false;
        // Never below 0. Otherwise, the next use wouldn't count, and the sprite could be deleted while it is visible.
        _uses[sprite] = Math.Max(0, count - 1);
        return true;
    }

    /// <summary>Deletes all sprites without uses. Call this only from time to time, because unused sprites may be needed again soon.</summary>
    public void DeleteUnused()
    {
        foreach (var (sprite, count) in _uses.ToArray())
            if (count == 0)
                Delete(sprite);
    }

    /// <summary>Deletes all sprites, even if they are still used.</summary>
    public void Dispose()
    {
        foreach (var sprite in _uses.Keys.ToArray())
            Delete(sprite);
    }

    void Delete(Sprite sprite)
    {
        _uses.Remove(sprite);
        _spritesByName.Remove(sprite.Name);
        sprite.Texture.Dispose();
        sprite.Dispose();
    }
}
