using System.Reflection;
using System.Text.Json.Serialization;

namespace Corvane;

/// <summary>The sounds of the game, named after the events that they accompany. <c>content/sounds.txt</c> describes them. Missing sounds are silent.</summary>
public sealed partial class SoundConfig : ScriptableSingleton<SoundConfig>
{
    static readonly SoundConfig Silence = new();

    [JsonIgnore]
    public readonly Mixer mixer = new();

    // Screens, rewards and counters
    public SoundData? defaultButtonClick, defaultPanelOpen, defaultPanelClose, awardsScreenOpen, notPossible;
    public SoundData? dropItem, dropMoney, dropCash, dropXP, dropBlastMoves;
    public SoundData? flyoutItem, flyoutMoney, flyoutCash, flyoutXP, flyoutBlastMoves;
    public SoundData? buySpeedup;

    // Buildings and other objects on the farm
    public SoundData? defaultEntityTapEvent, finishConstructEvent, startConstructEvent, spawnEntityEvent, rotateEntityEvent;
    public SoundData? grassSpanwEvent, grassCollectEvent;

    // Tools
    public SoundData? productionTooltipShow, productionTooltipHide;
    public SoundData? startToolEventCollect, startToolEventBasket, startToolEntityEdit, stopToolEntityEdit;
    public SoundData? startToolFeedMill, applyToolFeedMill, rewardFeedMill;
    public SoundData? sow, harvest, feedAnimals;

    // Factories
    public SoundData? factoryOpenMachine, factoryCloseMachine, factoryCloseBox, factoryBuyBox, factoryItemReady, factoryStartWork, productionUpgrade;

    // Expansions
    public SoundData? startExpansionClearingEvent, finishExpansionClearingEvent;

    // Levels and payments
    public SoundData? levelup, spendCash, spendMoney, spendMaterial;

    public SoundData? shopOpeningEvent, shopChangeTabEvent;
    public SoundData? orderboardChangeOrderEvent, orderboardRemoveOrderEvent, orderboardApplyOrderEvent;
    public SoundData? marketShutterEvent, cutRibbonEvent, seasonLampEvent;
    public SoundData? cargoportFillContainerEvent, cargoportFillContainerFinishEvent, cargoportStartRecipeEvent, cargoportFinishRecipeEvent,
        cargoportNewOrderRecipeEvent;

    // The sorting yard
    public SoundData? removeTile, removeBoosterTile, removeBonusTile, shakeTile, mergeTiles, blastDailyReward, blastDailyUnlock;

    public SoundData? treeDecay, treeRemove, treeRecover;
    public SoundData? moveCamera;
    public SoundData? scenarioBegin, scenarioEnd, typeWords, completeQuest;
    public SoundData? storiesCompleteChapter, storiesEarnPoints, storiesNotification;
    public SoundData? hydroplaneStartFlyEvent, hydroplaneComeBackEvent, hydroplaneGetAwardEvent, hydroplaneBuyPlaneEvent, hydroplaneBuyIslandEvent,
        hydroplaneIslandOpenedEvent, hydroplaneOpenAwardChestEvent;
    public SoundData? openBureauChestDefault, openBureauChestGold, showSurpriseDecorDefault, showSurpriseDecorGorgeous, buildSurpriseDecor,
        dropDuplicateSurpriseDecor, bureauOrderCooldownTimer;

    // Traffic
    public SoundData? scooterRide, carWaits, bicycleWaits;

    public CitizenSounds[] citizenSounds = [];
    public SoundData? finishConstructPremiumDoghouseEvent;

    // The river race
    public FadeSoundData? planeMiniGameMusic, planeMiniGameEngine;
    public SoundData? planeMiniGameManeuver, planeMiniGameFall, planeMiniGameGetScore, planeMiniGameProgressBar, planeMiniGameBoosterStart,
        planeMiniGameBoosterDone, planeMiniGameWin, planeMiniGameRenewalWindowOpen, planeMiniGameBoostInProgress, planeMiniGamePropellerInProgress;

    public SoundData? goldDiggerDigging, goldDiggerCommonReward, goldDiggerMainReward;

    /// <summary>The loaded configuration. Before it is loaded, all sounds are silent.</summary>
    public static SoundConfig C => instance ?? Silence;

    public CitizenSounds? GetCitizenSoundsByType(CitizenType type) => Array.Find(citizenSounds, sounds => sounds.citizenType == type);

    /// <summary>Loads the short sounds in advance, so that they aren't delayed when they are first played. Doesn't load the voices of citizens.</summary>
    public Task LoadClips() =>
        Task.WhenAll(typeof(SoundConfig).GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Select(field => field.GetValue(this) as SoundData)
            .Where(sound => sound is not FadeSoundData)
            .SelectMany(sound => sound.Takes())
            .Distinct()
            .Select(take => App.Assets.LoadAsync<SoundClip>(take)));

    /// <summary>The voices of one type of citizens.</summary>
    public sealed class CitizenSounds
    {
        public CitizenType citizenType;
        public SoundData? happy;
    }
}
