using Corvane.Modules;

namespace Corvane;

// The player's moves.
public abstract partial class BlastLevel
{
    /// <summary>Whether any tile can be removed.</summary>
    public bool CanRemoveAny => IsStarted && @field.TilesAndPositions.Any(cell => CanRemove(cell.tile, cell.position));

    /// <summary>Returns whether a click would remove this tile. Doesn't check whether the player has moves left.</summary>
    public bool CanRemove(BlastTile tile, Vector2Int position)
    {
        if (GetTileBehavior(tile) is not { CanRemove: true })
            return false;
        if (GetTileData(tile) is BlastBonusTileData)
            return true;
        foreach (var offset in BlastField.neighbors)
            if (field!.GetTile(position + offset).Id == tile.Id)
                return true;
        return false;
    }

    /// <summary>Returns the tiles that a click on one of them would remove: a block of equal tiles, or a single bonus tile. Can be empty.</summary>
    public List<Vector2Int> GetBlock(Vector2Int position)
    {
        var tile = GetTile(position);
        if (GetTileData(tile) is BlastBonusTileData)
            return [position];
        var block = new List<Vector2Int>();
        if (GetTileData(tile) is BlastScoreTileData)
            field!.CollectSameNeighbors(tile.Id, position, block);
        return block.Count > 1 ? block : [];
    }

    /// <summary>Removes the block of equal tiles, or the bonus tile, that the player has clicked. Only a block costs a move.</summary>
    /// <returns>Null if nothing was removed.</returns>
    public BlastFieldChanges? RemoveTile(int x, int y, TransactionSource source)
    {
        var tapped = GetTileData(new Vector2Int(x, y));
        if (moves < 1 || TryRemoveTiles(new(x, y)) is not { } changes)
            return null;
        if (tapped is not BlastBonusTileData)
            moves--;
        foreach (var removed in changes.removedTiles)
            if (GetTileData(removed.Tile) is BlastMovesBonusTileData bonus)
            {
                moves += bonus.amount;
                AnalyticsEvent.Transaction(ItemStack.BlastMoves(bonus.amount), new TransactionInfo(source, data), moves, TransactionType.Income).ServerTrack();
            }
        return changes;
    }

    /// <summary>Shuffles the tiles on the board.</summary>
    /// <param name="force">Whether to shuffle even if tiles can be removed.</param>
    public List<BlastField.ReshuffledItem> ReshuffleField(bool force = false)
    {
        if (!IsStarted)
            RequestBase.Fail("No field to reshuffle");
        if (!force && CanRemoveAny)
            RequestBase.Fail("No need to reshuffle");
        var movable = field.TilesAndPositions.Where(cell => GetTileBehavior(cell.tile) is { CanMove: true }).Select(cell => cell.position).ToList();
        if (movable.Count < 2)
            RequestBase.Fail("No movable tiles");
        return field.ReshuffleField(movable);
    }

    /// <summary>Uses an item, such as a rake, on a cell. This doesn't cost a move.</summary>
    /// <returns>Null if the cell is empty. The player then keeps the item.</returns>
    public BlastFieldChanges? ApplyExpendable(BlastExpendableItemData expendable, int x, int y, LocationType location, int levelIndex, string? minieventGuid)
    {
        if (!IsStarted)
            RequestBase.Fail("Level not started");
        var position = new Vector2Int(x, y);
        if (GetTileBehavior(position) == null)
            return null;
        Inventory.Instance.Spend(ItemStack.BlastExpendable(expendable, 1), new TransactionInfo(TransactionSource.BlastApplyExpendable, data.itemId,
            (FileId)levelIndex, location, AnalyticsBlastEventDetails.CreateTileDetailsJson(this, position, minieventGuid)));
        return expendable.Apply(this, position);
    }

    /// <summary>Removes a single tile, or hits a single obstacle.</summary>
    internal BlastFieldChanges HitTile(Vector2Int position)
    {
        var hits = new BlastHits();
        Hit(GetTileBehavior(position)!, position, hits);
        return BlastFieldChanges.ReplaceTiles(this, hits);
    }

    BlastFieldChanges? TryRemoveTiles(Vector2Int position)
    {
        var hits = new BlastHits();
        hits.Removed.AddRange(GetBlock(position));
        if (hits.Removed.Count == 0)
            return null;
        if (GetTileData(position) is BlastScoreTileData piece)
            TakeGroup(piece, position, hits);
        return BlastFieldChanges.ReplaceTiles(this, hits);
    }

    void TakeGroup(BlastTileData piece, Vector2Int tapped, BlastHits hits)
    {
        var group = hits.Removed;
        AddScore(goal => goal.Is(piece), group.Count * GetMultiplier(group));
        foreach (var cell in group)
            CountEffect(cell);

        // A large block leaves a booster in the clicked cell, so the tile in that cell isn't removed.
        if (data.GetBoosters().Where(booster => booster.tilesCount <= group.Count).MaxBy(booster => booster.tilesCount) is { } booster)
        {
            field![tapped] = field[tapped].WithEffect(booster).WithState(0);
            group.Remove(tapped);
        }
        foreach (var obstacle in FindObstaclesBeside(group))
            if (GetTileBehavior(obstacle) is { } behavior)
                Hit(behavior, obstacle, hits);
    }

    void Hit(ITileBehavior behavior, Vector2Int position, BlastHits hits)
    {
        if (!behavior.CanCollect(this, position))
        {
            hits.Affected.Add(position);
            return;
        }
        var tile = GetTileData(position)!;
        if (tile.Destroyable)
        {
            CountEffect(position);
            hits.Removed.Add(position);
        }
        else
        {
            hits.Grown.Add(position);
            hits.Affected.Add(position);
        }
        AddScore(goal => goal.Is(tile), behavior.GetScoreCount());
    }

    /// <summary>Returns the obstacles next to the given cells. Each obstacle is returned only once.</summary>
    OrderedHashSet<Vector2Int> FindObstaclesBeside(List<Vector2Int> cells)
    {
        var obstacles = new OrderedHashSet<Vector2Int>();
        foreach (var cell in cells)
            foreach (var offset in BlastField.neighbors)
                if (GetTileData(cell + offset) is BlastObstacleTileData)
                    obstacles.Add(cell + offset);
        return obstacles;
    }

    /// <summary>Returns the highest multiplier among the boosters in a group of tiles, or 1 if the group has none.</summary>
    int GetMultiplier(List<Vector2Int> group)
    {
        int multiplier = 1;
        foreach (var cell in group)
            if (GetTileEffectData(cell) is BlastMultiplierBoosterData booster)
                multiplier = Math.Max(multiplier, booster.multiplier);
        return multiplier;
    }

    void CountEffect(Vector2Int position)
    {
        if (GetTileEffectData(position) is { } effect)
            AddScore(goal => goal.Is(effect), 1);
    }

    /// <summary>Adds an amount to the score of each goal that counts it.</summary>
    /// <remarks>Equal goals share one score. If a level has the same goal twice, the score therefore grows twice as fast.</remarks>
    void AddScore(Func<BlastGoal, bool> counts, int amount)
    {
        foreach (var goal in goals)
            if (counts(goal))
                score[goal.ToByte()] += amount;
    }
}
