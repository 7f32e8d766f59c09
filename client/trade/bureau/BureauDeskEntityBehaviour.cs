using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The desk in front of the bureau, where the player completes the bureau's orders.</summary>
public sealed class BureauDeskEntityBehaviour : CityBuildingBehaviour
{
    BureauDeskTooltip? _deskTooltip;

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(ArchitectureBureau.Follow(UpdateSigns));
        OwnWhileSpawned(EventManager.Instance.AddHandler<GameSceneBureau.TimerComplete>(_ => UpdateSigns()));
    }

    protected override async Task ShowBuildingScreen()
    {
        if (!isBuilt)
        {
            await base.ShowBuildingScreen();
            return;
        }
        if (ArchitectureBureau.InstanceReadonly.endTime.IsNull)
        {
            // There are no orders before the bureau is built, so the click is passed on to the bureau.
            GameScenePlayerCity.Get(Scene)?.GetSlot<ArchitectureBureauEntityBehaviour>()?.Tap();
            return;
        }
        await ScreenController.Screen<BureauOrderScreen>().Show().WaitForClose();
        UpdateSigns();
    }

    protected override void UpdateSigns()
    {
        var bureau = ArchitectureBureau.InstanceReadonly;
        // There are no orders in the pause between two series.
        bool isWanted = isBuilt && !TutorialSystem.active && !bureau.IsCooldown && (bureau.CanComplete || BureauOrderScreen.HasNewOrder);
        ShowSign(ref _deskTooltip, isWanted);
        _deskTooltip?.UpdateState();
    }
}
