using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Services;

/// <summary>Decides when to ask the player for a review. A new question comes after a new level, and a postponed one returns at a start of the game.</summary>
public sealed class GameSceneRateUsObserver : WorldGlobalComponent<GameSceneRateUsObserver>
{
    /// <summary>Whether this is initialized, which means that the check at the start of the game has run.</summary>
    bool isInitilize;

    public GameSceneRateUsObserver() => Inventory.LevelObserver.ChangedWithoutInvoke += OnLevelChanged;

    /// <summary>Whether <see cref="RatingFeature"/> should ask the player for a review as soon as no other screen is open.</summary>
    public bool NeedToShow { get; private set; }

    /// <summary>The time since the player was last asked.</summary>
    public Duration LastShowTimeDelta => GameTime.CorrectPastTime(Data.lastShowTime).TimePassed;

    /// <summary>Whether enough time has passed since the last question for a new one.</summary>
    public bool RateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.RateUsPeriod;

    /// <summary>Whether enough time has passed since the last question to repeat it, if the player has postponed the answer.</summary>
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

    /// <param name="onInitialize">Whether the game is starting. Otherwise, the player has reached a new level.</param>
    void CheckRateUs(bool onInitialize)
    {
        // At a start of the game, only a postponed question returns. At a new level, only a new one can come.
        if (!CanAsk || Data.IsPostponed != onInitialize)
            return;
        NeedToShow = Data.IsPostponed ? NoRateUsTimePassed : RateUsTimePassed;
        // The player can postpone a new question as often as the first one.
        if (NeedToShow && !Data.IsPostponed)
            Data.Reset();
    }
}
