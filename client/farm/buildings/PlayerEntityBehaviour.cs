using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Something that the player has placed on the farm.</summary>
public class PlayerEntityBehaviour : EntityBehaviour, IEntityPlaceChecker
{
    /// <summary>Wild grass makes room.</summary>
    static readonly HomeSceneGrid.Flags[] CellFlags = [HomeSceneGrid.Flags.FarmFree, HomeSceneGrid.Flags.FarmGrass];

    bool _hasCells;

    public SceneId SceneId { get; private set; }

    public PlayerEntityData Data { get; private set; } = null!;

    /// <summary>Turned, so that its width and its depth are exchanged. Its front still looks towards the player, now to the lower right.</summary>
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

    /// <summary>Of its first cell. The object stands in the middle.</summary>
    public override Vector2 position
    {
        get => base.position - Size / 2;
        set => base.position = value + Size / 2;
    }

    /// <summary>The player has put it down, and it sinks to the ground.</summary>
    internal Tween? Landing { get; set; }

    /// <summary>The cells that it covers.</summary>
    public RectInt RectInt => this.GetRectInt(Size.X, Size.Y);

    /// <summary>Its record in the profile; null while it is only being placed.</summary>
    public PlayerEntity? profileEntity => PlayerMap.InstanceReadonly.objects[SceneId];

    /// <summary>The model of it when nothing special happens to it.</summary>
    protected virtual string MainView => Data.view.guid;

    Vector2 Size => Flip ? new(Data.sizeY, Data.sizeX) : new(Data.sizeX, Data.sizeY);

    /// <summary>The player has taken it out of the shop, and looks for a place for it.</summary>
    public virtual Task OnPlacedFromShop() => ReplaceView(MainView);

    /// <summary>Tells it what it is. Once.</summary>
    public void Init(PlayerEntityData data)
    {
        if (Data != null)
            throw new InvalidOperationException("Entity already init");
        Data = data;
        Object.Name = data.name;
    }

    /// <summary>Binds it to its record in the profile. Once.</summary>
    public void Setup(SceneId sceneId)
    {
        if (SceneId != SceneId.None)
            throw new InvalidOperationException("Entity already setup");
        SceneId = sceneId;
        ResetToProfile();
        OnSetup();
    }

    /// <summary>Puts it back to where the profile has it. There it takes its cells again.</summary>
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

    /// <param name="position">Of its first cell.</param>
    public virtual bool OnCheckCanPlace(Vector2 position) =>
        HomeSceneGrid.Get()?.CellTest(new RectInt((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y), (int)Size.X, (int)Size.Y), CellFlags) == true;

    /// <summary>The player moves it about, and signs over it would be in the way. Its cells are free until <see cref="ResetToProfile"/>.</summary>
    public virtual void SetEditing(bool value)
    {
        ui.SetActive(!value);
        View.Alive()?.SetEditing(value);
        MoveArrows.SetEditing(this, value);
        LeaveCells();
        (value ? SoundConfig.C.startToolEntityEdit : SoundConfig.C.stopToolEntityEdit).PlayOnceInDefault();
    }

    /// <summary>While the player moves it about: whether it may stand where it is.</summary>
    public virtual void SetCanPlace(bool fits)
    {
        View.Alive()?.SetCanPlace(fits);
        Object.GetBelow<MoveArrows>()?.SetCanPlace(fits);
    }

    /// <summary>Lets rewards fly from it to their counters.</summary>
    public void ShowReward(IEnumerable<ItemStack>? rewards) =>
        DropSystem.Drop(rewards ?? [], Object);

    protected virtual void OnSetup() { }

    protected override async Task OnSpawn()
    {
        GameScenePlayerMap.Get(Scene)?.RegisterEntity(this);
        TakeCells();
        await ShowFirstView();
    }

    /// <summary>Whoever placed it may have given it a look already.</summary>
    protected virtual async Task ShowFirstView()
    {
        if (View == null)
            await ReplaceView(MainView);
    }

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
        if (_hasCells)
            return;
        _hasCells = true;
        this.AddToHomeGrid(Size.X, Size.Y);
    }

    void LeaveCells()
    {
        if (!_hasCells)
            return;
        _hasCells = false;
        this.RemoveFromHomeGrid(Size.X, Size.Y);
    }
}
