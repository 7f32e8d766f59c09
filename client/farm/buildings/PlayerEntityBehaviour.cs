using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>An object on the farm that the player owns, such as a building, a field or a decoration.</summary>
public class PlayerEntityBehaviour : EntityBehaviour, IEntityPlaceChecker
{
    /// <summary>The cells that the entity may occupy: free ones, and those with wild grass, which is removed.</summary>
    static readonly HomeSceneGrid.Flags[] CellFlags = [HomeSceneGrid.Flags.FarmFree, HomeSceneGrid.Flags.FarmGrass];

    public SceneId SceneId { get; private set; }

    public PlayerEntityData Data { get; private set; } = null!;

    /// <summary>Whether the entity is turned by 90 degrees, so that its front faces the lower right of the screen. Its width and depth are exchanged.</summary>
    public virtual bool Flip
    {
        get;
        set
        {
            var corner = position;
            field = value;
            Object.Angles = new(0, value ? -90 : 0, 0);
            position = corner;
        }
    }

    /// <summary>The corner of the entity's area with the smallest coordinates, in farm cells. The object itself is positioned at the centre.</summary>
    public override Vector2 position
    {
        get => base.position - Size / 2;
        set => base.position = value + Size / 2;
    }

    /// <summary>The animation in which the entity sinks to the ground after the player has moved it, or null.</summary>
    internal Tween? Landing { get; set; }

    public RectInt RectInt => this.GetRectInt(Size.X, Size.Y);

    /// <summary>Whether the entity occupies the cells that it covers. False while the player is placing or moving it.</summary>
    public bool HasCells { get; private set; }

    /// <summary>The entity's data in the profile, or null while the player is still placing a new entity.</summary>
    public PlayerEntity? profileEntity => PlayerMap.InstanceReadonly.objects[SceneId];

    /// <summary>The name of the entity's usual model. The entity can have another model temporarily, for example during construction.</summary>
    protected virtual string MainView => Data.view.guid;

    Vector2 Size => Flip ? new(Data.sizeY, Data.sizeX) : new(Data.sizeX, Data.sizeY);

    /// <summary>Loads the view of a new entity from the shop, so that the player sees it while choosing its position.</summary>
    public virtual Task OnPlacedFromShop() => ReplaceView(MainView);

    /// <summary>Sets the record of the entity. Must be called once, after the constructor.</summary>
    public void Init(PlayerEntityData data)
    {
        if (Data != null)
            throw new InvalidOperationException("Entity already init");
        Data = data;
        Object.Name = data.name;
    }

    /// <summary>Connects the entity to its data in the profile. Must be called once, before the entity enters a scene.</summary>
    public void Setup(SceneId sceneId)
    {
        if (SceneId != SceneId.None)
            throw new InvalidOperationException("Entity already setup");
        SceneId = sceneId;
        ResetToProfile();
        OnSetup();
    }

    /// <summary>Moves the entity to its position in the profile, and occupies the cells there.</summary>
    public void ResetToProfile()
    {
        LeaveCells();
        var record = profileEntity!;
        Flip = record.d;
        position = new(record.x, record.y);
        if (Spawned)
            TakeCells();
    }

    public override LString GetName() => Data.caption;

    /// <inheritdoc/>
    public virtual bool OnCheckCanPlace(Vector2 position) =>
        HomeSceneGrid.Get()?.CellTest(new RectInt((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y), (int)Size.X, (int)Size.Y), CellFlags) == true;

    /// <summary>Starts or ends the mode in which the player moves the entity.</summary>
    /// <remarks>In this mode, the entity's signs are hidden, and its cells are free until <see cref="ResetToProfile"/> is called.</remarks>
    public virtual void SetEditing(bool value)
    {
        ui.SetActive(!value);
        View.Alive()?.SetEditing(value);
        MoveArrows.SetEditing(this, value);
        LeaveCells();
        (value ? SoundConfig.C.startToolEntityEdit : SoundConfig.C.stopToolEntityEdit).PlayOnceInDefault();
    }

    /// <summary>Shows whether the entity can be put down at its current position, while the player is moving it.</summary>
    public virtual void SetCanPlace(bool fits)
    {
        View.Alive()?.SetCanPlace(fits);
        Object.GetBelow<MoveArrows>()?.SetCanPlace(fits);
    }

    public void ShowReward(IEnumerable<ItemStack>? rewards) =>
        DropSystem.Drop(rewards ?? [], Object);

    protected virtual void OnSetup() { }

    protected override async Task OnSpawn()
    {
        GameScenePlayerMap.Get(Scene)?.RegisterEntity(this);
        TakeCells();
        await ShowFirstView();
    }

    /// <summary>Loads the usual view. Does nothing if the entity got a view while the player was placing it.</summary>
    protected virtual Task ShowFirstView() => View == null ? ReplaceView(MainView) : Task.CompletedTask;

    protected override void OnDespawn()
    {
        GameScenePlayerMap.Get(Scene)?.UnregisterEntity(this);
        LeaveCells();
    }

    protected override Task OnTap()
    {
        OnTapSound();
        return Task.CompletedTask;
    }

    protected override void OnLongTap() => UserGlobal.EditEntityFull(this).Forget();

    public virtual void OnTapSound()
    {
        if (Data.sounds?.tapEvent is { asset.guid: not "" } own)
            own.PlayOnceInDefault();
        else
            SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
    }

    void TakeCells()
    {
        if (HasCells)
            return;
        HasCells = true;
        this.AddToHomeGrid(Size.X, Size.Y);
    }

    void LeaveCells()
    {
        if (!HasCells)
            return;
        HasCells = false;
        this.RemoveFromHomeGrid(Size.X, Size.Y);
    }
}
