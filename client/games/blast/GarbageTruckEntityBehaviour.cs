/*
 * Updates the building's sign when the energy timer reports a change, when a new day begins and
 * when the start screen closes. `UpdateSigns` works out the whole state anew each time, so it
 * doesn't matter which of them called it.
 */
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Games;

/// <summary>The building of the sorting yard. Its sign shows that the player can play a round, or that a new day offers new rewards.</summary>
public sealed class GarbageTruckEntityBehaviour : CityBuildingBehaviour
{
    GarbageTruckTooltip? _garbageTruckTooltip;
    Timer? _dayTimer;

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateSigns()));
        // Reads the field only when it runs, so it stops the latest timer rather than the first.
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
        UpdateSigns();
    }

    /// <summary>
    /// Each timeout sets the timer for the following day, which keeps the chain going.
    /// </summary>
    void WaitForNextDay() => _dayTimer = Timer.SetTimeout(() =>
    {
        UpdateSigns();
        WaitForNextDay();
    }, BlastDailyView.Tomorrow);

    protected override void UpdateSigns()
    {
        bool isWanted = !TutorialSystem.active && isBuilt && Missing is null && (GarbageTruckTooltip.Rounds > 0 || BlastStartScreen.HasNewDaily);
        ShowSign(ref _garbageTruckTooltip, isWanted);
        _garbageTruckTooltip?.UpdateState();
    }
}
