using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

// What tales change in the world: they add and remove objects, and one tale lowers the water of the river.
public sealed partial class GameSceneTales
{
    readonly Dictionary<TaleEntityData, TaleEntityBehaviour> _entityByData = []; // Also contains removed objects, which GetEntity leaves out.

    /// <summary>The object of the running tale that shows the tale's progress above it, or null.</summary>
    TaleEntityBehaviour? _tooltipEntity;

    /// <summary>The objects that tales have added to the world. Some stay after the end of their tale.</summary>
    public IEnumerable<TaleEntityBehaviour> Entities => _entityByData.Keys.Select(GetEntity).OfType<TaleEntityBehaviour>();

    public TaleEntityBehaviour? GetEntity(TaleEntityData data) => _entityByData.GetValueOrDefault(data).Alive();

    public IEnumerable<TaleEntityBehaviour> GetEntities(TaleData tale) => tale.Entities.Select(GetEntity).OfType<TaleEntityBehaviour>();

    protected override Task OnLoadScene() => Task.WhenAll(TaleData.AllEnabled.Select(SpawnEntitiesAsync)); // WorldLoaded then plays the animations.

    /// <summary>Adds all objects that should exist now, and then plays the animations of the tale. Called when the tale starts or has ended.</summary>
    async Task SpawnEntities(TaleData tale)
    {
        await SpawnEntitiesAsync(tale);
        if (!IsGone)
            PlayAnimations(tale);
    }

    /// <summary>Adds all objects that should exist now and aren't in the world yet. Leaves the animations to the caller.</summary>
    Task SpawnEntitiesAsync(TaleData tale) => Task.WhenAll(tale.Entities.Where(thing => thing.ShouldExist).Select(SpawnEntity));

    /// <summary>Adds an object to the world. If its model can't be loaded, logs the exception and leaves the object out.</summary>
    async Task SpawnEntity(TaleEntityData data)
    {
        if (GetEntity(data) != null)
            return;
        var entity = _entityByData[data] = Object.AddChild(new TaleEntityBehaviour(data));
        bool isSpawned = await Guard.RunAsync(() => entity.Spawn(Scene));
        if (!isSpawned)
            entity.DestroyObject();
    }

    /// <summary>Removes the objects that the tale no longer needs, and waits for the next frame, in which they are gone.</summary>
    async Task DestroyEntities(TaleData tale)
    {
        if (IsGone)
            return;
        foreach (var entity in GetEntities(tale).Where(entity => entity.Data.ShouldBeRemoved).ToArray())
            entity.DestroyObject();
        await 0f; // the next frame
    }

    /// <summary>Shows the tale's progress above the first of its objects. If that was removed, another one takes its place.</summary>
    void ShowTooltip(TaleData tale)
    {
        _tooltipEntity = _tooltipEntity.Alive() ?? GetEntities(tale).FirstOrDefault(entity => entity.View != null);
        _tooltipEntity?.ShowTooltip();
    }

    void CloseTooltip() => Utils.Take(ref _tooltipEntity).Alive()?.CloseTooltip();

    /// <summary>Changes the water level of the river behind a black screen. Only one tale is about the river, so this does nothing for all others.</summary>
    async Task ChangeRiver(TaleData tale, TerrainType waterLevel)
    {
        const float SecondsInTheDark = 1.5f;
        if (!tale.Equals(GlobalConfigs.Instance.tales.shallowWater))
            return;
        // A duration of zero keeps the black screen open until it is dismissed.
        var blackScreen = await ScreenController.Screen<BlackScreen>().Show(BlackScreen.Data.Default with { duration = Duration.Zero });
        TerrainWorldComponent.Get(Scene)?.SetState(waterLevel);
        await Wait.RealSeconds(SecondsInTheDark);
        await ScreenController.Instance.Dismiss(blackScreen);
    }
}
