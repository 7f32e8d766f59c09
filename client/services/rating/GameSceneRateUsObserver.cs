using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Services;

/// <summary>Decides when to ask the player for a review: after a new level, or at a start of the game if the player has postponed the answer.</summary>
public sealed class GameSceneRateUsObserver : WorldGlobalComponent<GameSceneRateUsObserver>
{
    /// <summary>Whether this is initialized, which means that the check at the start of the game has run.</summary>
    bool isInitilize;

    public GameSceneRateUsObserver() => Inventory.LevelObserver.ChangedWithoutInvoke += OnLevelChanged;

    /// <summary>Whether <see cref="RatingFeature"/> should ask the player for a review as soon as no other screen is open.</summary>
    public bool NeedToShow { get; private set; }

    /// <summary>The time since the player was last asked.</summary>
    public Duration LastShowTimeDelta => GameTime.CorrectPastTime(Data.lastShowTime).TimePassed;

    /// <summary>Whether the minimum time has passed after which players who have answered are asked again. They are asked at a new level.</summary>
    public bool RateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.RateUsPeriod;

    /// <summary>Like <see cref="RateUsTimePassed"/>, but for players who have postponed the answer. They are asked at a start of the game.</summary>
    public bool NoRateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.NoRateUsPeriod;

    bool CanAsk => !NeedToShow && IsEnoughLevel && AppInformation.HasApplicationPage;
    static bool IsEnoughLevel => Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.RateUsMinLevel;
    static RateUsScreen.StorageData Data => RateUsScreen.StorageData.Data;

    /// <summary>Called when the player is asked for a review, so that the question doesn't appear again immediately.</summary>
    public void Reset() => NeedToShow = false;

    public override Task LoadScene(GameScene scene)
    {
        if (!isInitilize)
        {
            isInitilize = true;
            CheckRateUs(onInitialize: true);
        }
        return base.LoadScene(scene);
    }

    public override void Dispose() => Inventory.LevelObserver.ChangedWithoutInvoke -= OnLevelChanged;

    void OnLevelChanged() => CheckRateUs(onInitialize: false);

    /// <summary>Decides whether to ask the player for a review: at a start of the game (onInitialize), or after a new level.</summary>
    void CheckRateUs(bool onInitialize)
    {
        if (!CanAsk)
            return;
        if (onInitialize)
            NeedToShow = Data.IsPostponed && NoRateUsTimePassed;
        else if (!Data.IsPostponed && RateUsTimePassed)
        {
            NeedToShow = true;
            Data.Reset(); // The player can postpone the new question as often as the first one.
        }
    }
}
