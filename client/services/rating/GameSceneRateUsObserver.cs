using Corvane.Gui.Services;
using Corvane.Modules;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Services;

/// <summary>
/// Knows when players may be asked what they think of the game: after a new level, and then not again for a while. Who has
/// put it off is asked once more after a later start.
/// </summary>
public sealed class GameSceneRateUsObserver : WorldGlobalComponent<GameSceneRateUsObserver>
{
    bool isInitilize;

    public GameSceneRateUsObserver() => Inventory.LevelObserver.ChangedWithoutInvoke += OnLevelChanged;

    /// <summary>As soon as nothing else goes on.</summary>
    public bool NeedToShow { get; private set; }

    public bool RateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.RateUsPeriod;

    public bool NoRateUsTimePassed => LastShowTimeDelta >= GlobalConfigs.Instance.NoRateUsPeriod;

    public Duration LastShowTimeDelta => GameTime.CorrectPastTime(Data.lastShowTime).TimePassed;

    static bool IsEnoughLevel => Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.RateUsMinLevel;

    static RateUsScreen.StorageData Data => RateUsScreen.StorageData.Data;

    /// <summary>They are being asked.</summary>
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
            NeedToShow = Data is { isRateUs: false, showIndex: > 0 } && NoRateUsTimePassed;
        else if (Data is { isRateUs: true } or { showIndex: 0 } && RateUsTimePassed)
        {
            Data.Reset();
            NeedToShow = true;
        }
    }
}
