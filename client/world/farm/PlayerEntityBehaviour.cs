namespace Corvane;

/// <summary>Something that the player has placed on the farm.</summary>
public class PlayerEntityBehaviour : EntityBehaviour
{
    public SceneId SceneId { get; private set; }

    public PlayerEntityData Data { get; private set; } = null!;

    /// <summary>The ground that it covers, in cells of the farm.</summary>
    public RectF Footprint => new(Position.X - Data.sizeX / 2, Position.Y - Data.sizeY / 2, Data.sizeX, Data.sizeY);

    /// <summary>Shows what it will be. It isn't in the profile yet.</summary>
    public Task Init(PlayerEntityData data)
    {
        Data = data;
        return ReplaceView(data.view.guid);
    }

    /// <summary>Binds it to its record in the profile, and shows it.</summary>
    public async Task Spawn(SceneId sceneId, PlayerEntity record)
    {
        SceneId = sceneId;
        Data = record.data!;
        // Records hold the first cell of the footprint.
        Position = new(record.x + Data.sizeX / 2, record.y + Data.sizeY / 2);
        await ReplaceView(ViewAsset);
        OnSpawn();
    }

    /// <summary>What it looks like when it is placed.</summary>
    protected virtual string ViewAsset => Data.view.guid;

    protected virtual void OnSpawn() { }

}
