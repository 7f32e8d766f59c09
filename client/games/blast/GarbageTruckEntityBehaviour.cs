using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Games;

/// <summary>The yard where the goods are sorted. A sign tells when a round can be played, and when a new day has new awards.</summary>
public sealed class GarbageTruckEntityBehaviour : CityBuildingBehaviour
{
    GarbageTruckTooltip? _garbageTruckTooltip;
    Timer? _dayTimer;

    public override void UpdateTooltips()
    {
        base.UpdateTooltips();
        UpdateTooltip();
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Inventory.Follow(UpdateTooltip));
        OwnWhileSpawned(EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateTooltip()));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateTooltip()));
        OwnWhileSpawned(() => _dayTimer?.Stop());
        WaitForNextDay();
    }

    protected override async Task ShowBuildingScreen()
    {
        if (!isBuilt || Missing is not null)
        {
            await OfferToBuild();
            return;
        }
        await ScreenController.Screen<BlastStartScreen>().Show().WaitForClose();
        UpdateTooltip();
    }

    protected override void OnActiveTooltipClosed()
    {
        base.OnActiveTooltipClosed();
        UpdateTooltip();
    }

    void WaitForNextDay() => _dayTimer = Timer.SetTimeout(() =>
    {
        UpdateTooltip();
        WaitForNextDay();
    }, BlastDailyView.Tomorrow);

    void UpdateTooltip()
    {
        bool isWanted = !TutorialSystem.active && isBuilt && Missing is null && (GarbageTruckTooltip.Rounds > 0 || BlastStartScreen.HasNewDaily);
        _garbageTruckTooltip = ShowSign(isWanted, _garbageTruckTooltip);
        _garbageTruckTooltip?.UpdateState();
    }
}
