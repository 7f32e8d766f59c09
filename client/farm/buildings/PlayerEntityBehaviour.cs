using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>An object on the farm that the player owns, such as a building, a field or a decoration.</summary>
/// <remarks>This part contains the entity's data, view and clicks. The other part contains its position, and its movement by the player.</remarks>
public partial class PlayerEntityBehaviour : EntityBehaviour
{
    public SceneId SceneId { get; private set; }

    public PlayerEntityData Data { get; private set; } = null!;

    /// <summary>The entity's data in the profile, or null while the player is still placing a new entity.</summary>
    public PlayerEntity? profileEntity => PlayerMap.InstanceReadonly.objects[SceneId];

    /// <summary>The name of the entity's usual model. The entity can have another model temporarily, for example during construction.</summary>
    protected virtual string MainView => Data.view.guid;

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

    public override LString GetName() => Data.caption;

    /// <summary>Loads the view of a new entity from the shop, so that the player sees it while choosing its position.</summary>
    public virtual Task OnPlacedFromShop() => ReplaceView(MainView);

    public void ShowReward(IEnumerable<ItemStack>? rewards) =>
        DropSystem.Drop(rewards ?? [], Object.WorldPosition, options: new() { ShowCounterLessOne = false });

    /// <summary>Plays the sound of a click on the entity.</summary>
    public virtual void OnTapSound()
    {
        var own = Data.sounds?.tapEvent;
        (own is { asset.guid: not "" } ? own : SoundConfig.C.defaultEntityTapEvent).PlayOnceInDefault();
    }

    /// <summary>Plays the sound that the entity makes when its screen opens.</summary>
    public void PlayDialogSound() => this.Alive()?.Data.sounds?.dialogEvent.PlayEntityInDefault(this);

    protected virtual void OnSetup() { }

    protected override async Task OnSpawn()
    {
        GameScenePlayerMap.Get(Scene)?.RegisterEntity(this);
        HasCells = true;
        await ShowFirstView();
    }

    /// <summary>Loads the usual view. Does nothing if the entity got a view while the player was placing it.</summary>
    protected virtual Task ShowFirstView() => View == null ? ReplaceView(MainView) : Task.CompletedTask;

    protected override void OnDespawn()
    {
        GameScenePlayerMap.Get(Scene)?.UnregisterEntity(this);
        HasCells = false;
    }

    protected override Task OnTap()
    {
        OnTapSound();
        return Task.CompletedTask;
    }

    protected override void OnLongTap() => UserGlobal.EditEntityFull(this).Forget();
}
