using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;

namespace Corvane.Trade;

/// <summary>The port with the player's ships. It has a sign if the player has all items for one of them, or if the tutorial about the port is due.</summary>
public sealed class PortEntityBehaviour : CityBuildingBehaviour
{
    readonly SkinGroupShipView[] _berths = [.. LandData.Instance.berths.Select((berth, index) => new SkinGroupShipView(berth, index))];
    PortTooltip? _portTooltip;

    public PortEntityBehaviour() => Children = [.. _berths];

    public override bool HasSkinScreen => true;

    public override SkinGroupView[] SkinGroupViews => _berths;

    static Cargoport Module => Cargoport.InstanceReadonly;

    /// <summary>The school of the second district, where the port is, or null if the town has no lot for it.</summary>
    CityBuildingBehaviour? School => GameScenePlayerCity.Get(Scene)?.GetBuilding(CityBuildingType.School, district: 1);

    bool IsSchoolStarted => School is { isBuilt: true } or { upgradeInProgress: true };

    /// <summary>The default animation. The crane moves while a ship is in the port.</summary>
    protected override string UsualState => Module.IsWorking ? "work" : base.UsualState;

    /// <summary>Plays an animation for a scenario. Those called "leave" and "return" move the first ship, all others the building.</summary>
    public override async Task<bool> PlayAnimatorAnimAsync(string name)
    {
        var ship = _berths[0].ShipView;
        if (name == "leave")
            await ship.Leave();
        else if (name == "return")
            ship.Return();
        else
            return await base.PlayAnimatorAnimAsync(name);
        return true;
    }

    public override async Task UpdateFromProfile()
    {
        await base.UpdateFromProfile();
        await UpdateSlots();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        View!.Model.PlayAnim(UsualState);
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Cargoport.Follow(OnPortChanged)); // Follow also calls the method immediately.
        if (School is not null && !IsSchoolStarted) // Otherwise, the tutorial starts at the latest when the player clicks the port.
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
    }

    protected override Task OnTapBuilt()
    {
        if (!CargoportTutorial.IsDue)
            return ScreenController.Screen<CargoportScreen>().Show();
        CargoportTutorial.Start().Forget();
        return Task.CompletedTask;
    }

    protected override void UpdateSigns() =>
        ShowSign(ref _portTooltip, !TutorialSystem.active && Interactable && (CargoportTutorial.IsDue || AnyCanComplete()));

    static bool AnyCanComplete() => Array.Exists(Module.ships ?? [], ship => ship is { CanComplete: true });

    /// <summary>Starts the tutorial about the port when the player starts to build the school, because the teacher arrives by ship.</summary>
    void OnCityChanged()
    {
        if (!IsSchoolStarted)
            return;
        PlayerCity.Changed -= OnCityChanged; // Added by OnSpawnInteractable. When the port despawns, it is removed again, which does nothing.
        CargoportTutorial.Start().Forget();
    }

    void OnPortChanged()
    {
        if (View == null || state != SlotState.Default) // The skin screen keeps the ships at the quay, and updates them when it closes.
            return;
        View.Model.PlayAnim(UsualState);
        UpdateSlots().Forget();
        UpdateSigns();
    }

    /// <summary>Shows the player's ships at their berths. If there are more ships than berths, the others are only visible on the port's screen.</summary>
    async Task UpdateSlots()
    {
        var ships = Module.ships ?? [];
        foreach (var berth in _berths.Take(ships.Length))
            berth.SetAvailable(); // Without this, UpdateState would leave the berth empty.
        await Task.WhenAll(_berths.Select(berth => berth.UpdateState(this)));
        // The ships begin to move only when all models have loaded.
        foreach (var (berth, ship) in _berths.Zip(ships))
            berth.ShipView.SetData(ship);
    }
}
