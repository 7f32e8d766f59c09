using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// The building in the town while the screen is open: the camera shows it above the panel, the selected part has an outline, and the others have signs.
public sealed partial class SkinScreen : IWorldTool, IGestureControl
{
    /// <summary>The signs at the parts of the building that the player can choose, except for the selected one.</summary>
    readonly Panel _signs = new();

    bool IGestureControl.stopOnDrag => false;

    protected internal override async Task OnOpen()
    {
        WorldController.Instance!.SaveCameraSize();
        _slot.SetState(SlotState.ChooseSkin);
        foreach (var part in _slot.SkinGroupViews)
            part.OnSkinScreenOpen();
        UpdateCamera(alwaysUpdate: true);
        await base.OnOpen();
    }

    protected internal override async Task OnActivate(bool push)
    {
        ShowOutline(true);
        _slot.Scene?.StartWorldTool(this);
        await base.OnActivate(push);
        if (push && _slot.FirstSkinWithTutorial is { } skin)
            CitySlotSkinTutorial.Start(skin, _slot, this).Forget();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        ShowOutline(false);
        _slot.Scene?.StopWorldTool(this);
        return base.OnDeactivate(pop);
    }

    /// <summary>Removes skins that weren't saved, and restores the camera.</summary>
    protected internal override Task OnClose()
    {
        _slot.SetState(SlotState.Default);
        _slot.UpdateFromProfile().Forget();
        _signs.Object.DestroyChildren();
        // Also centres the building, because the HUD could cover it in the upper part of the window.
        WorldController.Instance?.RestoreCameraSize(_slot.Object.WorldPosition).Forget();
        return base.OnClose();
    }

    /// <summary>Moves the panel up from below. There is no fade, because the camera moves at the same time.</summary>
    protected override Task PlayOpenAnim()
    {
        _rail.Animate(-SkinRail.Height, 0, .25f, height => _rail.Rect.Shift = new(0, height), Ease.OutCubic).InRealTime();
        return Task.CompletedTask;
    }

    // While the screen is open, it is the tool of the world. So it receives the clicks outside its panel, which close it.

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    /// <summary>Closes the screen after a click outside the panel, unless the building has signs: the player may just have missed one.</summary>
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && App.Pointers.TakesClicks(Object) && _signs.Object.Children.Count == 0)
            Close();
    }

    void ShowSigns()
    {
        _signs.Object.DestroyChildren();
        foreach (int group in SkinChoice.GetGroups(_slot).Where(group => group != _selectedGroup))
            if (group == _slot.slotData.OwnSkinGroup)
                AddSign(group, () => _slot.Object.WorldPosition + _slot.ui.CenterOffset);
            else if (Array.Find(_slot.SkinGroupViews, part => part.GroupIndex == group) is { HasSign: true } part)
                AddSign(group, () => part.tooltipPivot);
    }

    void AddSign(int group, Func<Vector3> position) => _signs.Add(new SkinGroupTooltip(group, position, _signs.Rect, () => SelectSkinGroup(group)));

    /// <summary>Shows or hides the outline of the part whose skins are shown. Until the player has chosen a part, the whole building has one.</summary>
    void ShowOutline(bool shown)
    {
        _slot.SetOutline(shown && (_selectedGroup == NoGroup || _selectedGroup == _slot.slotData.OwnSkinGroup));
        foreach (var part in _slot.SkinGroupViews)
            part.SetOutline(shown && part.GroupIndex == _selectedGroup);
    }

    /// <summary>Moves the camera so that the building is visible above the panel, always or only if it is too large for the current view.</summary>
    void UpdateCamera(bool alwaysUpdate)
    {
        // The part of the view that the building doesn't fill shows its surroundings.
        const float viewPerBuilding = 1.8f;
        var camera = WorldController.Instance!.CameraController;
        var size = _slot.View.Alive()?.Bounds.Size ?? Vector3.One;
        float needed = camera.ClampSize(MathF.Max(size.Y, MathF.Max(size.X, size.Z) / 2) * viewPerBuilding);
        if (alwaysUpdate || needed > camera.Size)
            camera.MoveCameraTo(_slot.Object.WorldPosition, needed, offset: FieldSpace.FromWorld(FieldSpace.Near) * needed * .5f + _slot.SkinScreenOffset);
    }
}
