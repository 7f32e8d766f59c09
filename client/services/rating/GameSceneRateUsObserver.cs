using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Services;

/// <summary>Decides when to ask the player for a review: after a new level, unless the last question was a short time ago.</summary>
/// <remarks>If the player has postponed the answer, the question returns after a later start of the game.</remarks>
public sealed class GameSceneRateUsObserver : WorldGlobalComponent<GameSceneRateUsObserver>
{
    bool isInitilize;

    public GameSceneRateUsObserver() => Inventory.LevelObserver.ChangedWithoutInvoke += OnLevelChanged;

    /// <summary>Whether the player should be asked for a review as soon as no other screen is open.</summary>
    public bool NeedToShow { get; private set; }

    // The time since the last question, and whether it is long enough for another one: after a new level, or at a start after a postponed answer.
    public Duration LastShowTimeDelta => GameTime.CorrectPastTime(Data.lastShowTime).TimePassed;
    public bool RateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.RateUsPeriod;
    public bool NoRateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.NoRateUsPeriod;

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

    void CheckRateUs(bool onInitialize)
    {
        if (NeedToShow || !IsEnoughLevel || !AppInformation.HasApplicationPage)
            return;
        if (onInitialize)
            NeedToShow = Data.IsPostponed && NoRateUsTimePassed;
        else if (!Data.IsPostponed && RateUsTimePassed)
        {
            Data.Reset();
            NeedToShow = true;
        }
    }
}
