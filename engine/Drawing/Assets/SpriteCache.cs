namespace Engine;

/// <summary>Shares pictures that are drawn while the game runs, such as those of buildings for a shop, and deletes the ones that are no longer used.</summary>
/// <remarks>
/// Code that needs a picture calls <see cref="Use"/>. If the result is null, it draws the picture and calls <see cref="Add"/>. Both count as one use,
/// which the code must end with <see cref="Release"/> when it doesn't show the picture any more.
/// </remarks>
public sealed class SpriteCache : IDisposable
{
    readonly Dictionary<string, Entry> _entriesByName = [];

    /// <summary>Adds a sprite with one use. From now on, its name must stay the same, and the cache disposes the sprite and its texture.</summary>
    /// <exception cref="ArgumentException">The cache already has a sprite with this name.</exception>
    public void Add(Sprite sprite) => _entriesByName.Add(sprite.Name, new(sprite));

    /// <summary>Returns the sprite with this name and adds a use, or returns null if there is no such sprite.</summary>
    public Sprite? Use(string name)
    {
        if (!_entriesByName.TryGetValue(name, out var entry))
            return null;
        entry.Uses++;
        return entry.Sprite;
    }

    /// <summary>Adds a use, for example because a second image shows the same sprite. Does nothing if the sprite isn't in the cache.</summary>
    public void AddUse(Sprite sprite)
    {
        if (Find(sprite) is { } entry)
            entry.Uses++;
    }

    /// <summary>Ends a use. The sprite stays in the cache until <see cref="DeleteUnused"/> is called.</summary>
    /// <returns>False if the sprite isn't in the cache.</returns>
    public bool Release(Sprite sprite)
    {
        if (Find(sprite) is not { } entry)
            return false;
        // Never below 0. Otherwise, the next use wouldn't count, and the sprite could be deleted while it is visible.
        entry.Uses = Math.Max(0, entry.Uses - 1);
        return true;
    }

    /// <summary>Deletes all sprites without uses. Call this from time to time, because unused sprites may be needed again soon.</summary>
    public void DeleteUnused()
    {
        foreach (var entry in _entriesByName.Values.ToArray())
            if (entry.Uses == 0)
                Delete(entry.Sprite);
    }

    /// <summary>Deletes all sprites, even if they are still used.</summary>
    public void Dispose()
    {
        foreach (var entry in _entriesByName.Values.ToArray())
            Delete(entry.Sprite);
    }

    /// <summary>Returns the entry of a sprite, or null if the sprite isn't in the cache.</summary>
    Entry? Find(Sprite sprite)
    {
        var entry = _entriesByName.GetValueOrDefault(sprite.Name);
        // Sprites from other sources can have the same name.
        return entry?.Sprite == sprite ? entry : null;
    }

    void Delete(Sprite sprite)
    {
        _entriesByName.Remove(sprite.Name);
        sprite.Texture.Dispose();
        sprite.Dispose();
    }

    sealed class Entry(Sprite sprite)
    {
        public Sprite Sprite { get; } = sprite;

        /// <summary>The number of current uses.</summary>
        public int Uses { get; set; } = 1;
    }
}
