namespace Corvane;

// Chooses the kinds of tiles and the goals of a level at random. They stay the same in all rounds, unless the configuration changes.
public abstract partial class BlastLevel
{
    /// <summary>Returns whether the level's tiles or goals no longer fit its configuration. If so, call <see cref="Validate"/>.</summary>
    public bool NeedValidate()
    {
        var available = GetScoreTiles();
        bool hasTiles = tiles.Count == data.tilesCount && tiles.All(available.Contains);
        bool hasGoals = goals.Select(goal => goal.Type).SequenceEqual(data.goals.Select(goal => goal.type));
        return !hasTiles || !hasGoals;
    }

    /// <summary>Chooses the tiles and goals of a new level. In an existing level, replaces only those that no longer fit the configuration.</summary>
    public void Validate()
    {
        ChooseTiles();
        // The goals depend on the tiles.
        new BlastGoalChoice(this).Renew();
    }

    void ChooseTiles()
    {
        var available = GetScoreTiles();
        FileId[] kept = [.. tiles.Take(data.tilesCount).Intersect(available)];
        FileId[] others = [.. available.Except(kept)];
        int missing = data.tilesCount - kept.Length;
        // Drawing no elements would also use up random numbers.
        tiles = missing > 0 ? [.. kept, .. others.GetRandomElements(missing)] : [.. kept];
    }

    /// <summary>Returns all kinds of ordinary tiles that the configuration allows in this level.</summary>
    List<FileId> GetScoreTiles() => [.. data.GetTiles().OfType<BlastScoreTileData>().Select(tile => tile.fileId)];
}
