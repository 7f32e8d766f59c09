using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The desk in front of the bureau, where its orders are filled.</summary>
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
            // Nobody sits there before the bureau stands.
            GameScenePlayerCity.Get(Scene)?.GetSlot<ArchitectureBureauEntityBehaviour>()?.Tap();
            return;
        }
        await ScreenController.Screen<BureauOrderScreen>().Show().WaitForClose();
        UpdateSigns();
    }

    protected override void UpdateSigns()
    {
        var bureau = ArchitectureBureau.InstanceReadonly;
        // While new plans are drawn there is nothing to see.
        bool isWanted = isBuilt && !TutorialSystem.active && !bureau.IsCooldown && (bureau.CanComplete || BureauOrderScreen.HasNewOrder);
        _deskTooltip = ShowSign(isWanted, _deskTooltip);
        _deskTooltip?.UpdateState();
    }
}
