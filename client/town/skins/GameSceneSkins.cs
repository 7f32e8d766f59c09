using Corvane.Modules;
using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Presents each look for a building of the town once when the player gets it, and once when its building stands.</summary>
public sealed class GameSceneSkins : WorldGlobalComponent<GameSceneSkins>
{
    /// <summary>What the player had when the world was loaded. Only what came later is new.</summary>
    readonly HashSet<CitySlotSkinData> _initialSkins = [];

    public enum TutorialState
    {
        Unseen = 0,

        /// <summary>Presented while its building couldn't be used yet.</summary>
        CompletedLocked = 1,
        CompletedBuilt = 2,
    }

    /// <summary>The first new look to present by itself. One for a building site waits until that is done.</summary>
    public CitySlotSkinData? FirstSkinWithAutoTutorial => OwnedSkins.FirstOrDefault(skin =>
        !_initialSkins.Contains(skin) && CanStartTutorial(skin, null) && GameScenePlayerCity.Get()?.GetSlot(skin) is not { profileSlot.BuildInProgress: true });

    static IEnumerable<CitySlotSkinData> OwnedSkins => Inventory.InstanceReadonly.GetAvailableItems<CitySlotSkinData>();

    /// <param name="skin">The look.</param>
    /// <param name="slot">Where it would be worn, if that is known.</param>
    public static bool CanStartTutorial(CitySlotSkinData skin, CitySlotBehaviour? slot)
    {
        if (!skin.removable)
            return false;
        var state = Storage.Player().tutorialStateBySkin.GetValueOrDefault(skin.itemId);
        return slot is { profileSlot.CanWearSkins: true } ? state != TutorialState.CompletedBuilt : state == TutorialState.Unseen;
    }

    /// <summary>The look was presented.</summary>
    public static void CompleteTutorial(CitySlotSkinData skin, CitySlotBehaviour slot)
    {
        if (!CanStartTutorial(skin, slot))
            return;
        Storage.Player().tutorialStateBySkin[skin.itemId] = slot.profileSlot.CanWearSkins ? TutorialState.CompletedBuilt : TutorialState.CompletedLocked;
        AnalyticsEvent.ContextTutorialComplete(skin.itemId, LocationType.City).ClientTrack();
        slot.UpdateTooltips();
    }

    public override void WorldLoaded()
    {
        _initialSkins.Clear();
        _initialSkins.UnionWith(OwnedSkins);
        foreach (var slot in PlayerCity.InstanceReadonly.slots.Values)
            _initialSkins.UnionWith(slot.GetCurrentSkins());
        EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(OnSlotBuildComplete, ensureOnce: true);
    }

    public override void Dispose() => EventManager.Instance.RemoveHandler<CitySlotBehaviour.BuildComplete>(OnSlotBuildComplete);

    static void OnSlotBuildComplete(CitySlotBehaviour.BuildComplete built)
    {
        if (built.slot.FirstSkinWithTutorial is { } skin)
            CitySlotSkinTutorial.Start(skin, built.slot).Forget();
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneSkins, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public Dictionary<ItemId, TutorialState> tutorialStateBySkin = [];
    }
}
