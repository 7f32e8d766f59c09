using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Controls the tutorials about new skins. One that was shown before the building was built is shown again when the building is finished.</summary>
public sealed class GameSceneSkins : WorldGlobalComponent<GameSceneSkins>
{
    /// <summary>The skins that the player had when the current scene loaded. <see cref="FirstSkinWithAutoTutorial"/> ignores them.</summary>
    readonly HashSet<CitySlotSkinData> _initialSkins = [];

    public enum TutorialState
    {
        Unseen = 0,

        /// <summary>The player saw the tutorial before the building was built. It is shown again when the building is finished.</summary>
        CompletedLocked = 1,
        CompletedBuilt = 2,
    }

    /// <summary>The first new skin whose tutorial should start now, or null. The skins of a building wait while it is under construction.</summary>
    public CitySlotSkinData? FirstSkinWithAutoTutorial =>
        OwnedSkins.FirstOrDefault(skin => !_initialSkins.Contains(skin) && CanStartTutorial(skin, null) && !IsUnderConstruction(skin));

    static IEnumerable<CitySlotSkinData> OwnedSkins => Inventory.InstanceReadonly.GetAvailableItems<CitySlotSkinData>();

    /// <summary>Returns whether the player still has to see the tutorial for a skin. The lot is null if it isn't known where the skin would be used.</summary>
    public static bool CanStartTutorial(CitySlotSkinData skin, CitySlotBehaviour? slot)
    {
        if (!skin.removable)
            return false;
        var state = Storage.Player().tutorialStateBySkin.GetValueOrDefault(skin.itemId);
        return slot is { profileSlot.CanWearSkins: true } ? state != TutorialState.CompletedBuilt : state == TutorialState.Unseen;
    }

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

    static bool IsUnderConstruction(CitySlotSkinData skin) => GameScenePlayerCity.Get()?.GetSlot(skin) is { profileSlot.BuildInProgress: true };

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
