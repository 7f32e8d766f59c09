using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// What the player sees of the town while the screen is open: the building above the panel, with an outline around the part whose skins are shown.
public sealed partial class SkinScreen : IWorldTool, IGestureControl
{
    protected internal override async Task OnOpen()
    {
        WorldController.Instance!.SaveCameraSize();
        _slot.SetState(CitySlotBehaviour.SlotState.ChooseSkin);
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
        _slot.SetState(CitySlotBehaviour.SlotState.Default);
        _slot.UpdateFromProfile().Forget();
        _signs.Clear();
        // Also centres the building, because the HUD could cover it in the upper part of the window.
        WorldController.Instance?.RestoreCameraSize(_slot.Object.WorldPosition).Forget();
        return base.OnClose();
    }

    /// <summary>Moves the panel up from below. There is no fade, because the camera moves at the same time.</summary>
    protected override Task PlayOpenAnim()
    {
        _rail.Animate(-HangerRail.Height, 0, .25f, height => _rail.Rect.Shift = new(0, height), Ease.OutCubic).InRealTime();
        return Task.CompletedTask;
    }

    /// <summary>Shows or hides the outline of the part whose skins are shown. Until the player has chosen a part, the whole building has one.</summary>
    void ShowOutline(bool shown)
    {
        _slot.SetOutline(shown && (_selectedGroup == NoGroup || _selectedGroup == _slot.slotData.OwnSkinGroup));
        foreach (var part in _slot.SkinGroupViews)
            part.SetOutline(shown && part.GroupIndex == _selectedGroup);
    }

    /// <summary>Shows the whole building above the panel.</summary>
    /// <param name="alwaysUpdate">Whether the camera moves in any case. Otherwise, it moves only if the building is too large for the current view.</param>
    void UpdateCamera(bool alwaysUpdate)
    {
        var camera = WorldController.Instance!.CameraController;
        var building = _slot.View.Alive()?.Bounds.Size ?? Vector3.One;
        // Seen from above at an angle, the ground is only half as high as it is wide.
        float height = MathF.Max(building.Y, MathF.Max(building.X, building.Z) / 2);
        // The size of a view is half its height. It also contains the surroundings of the building, and the panel.
        float size = camera.ClampSize(height * 1.8f);
        if (!alwaysUpdate && size <= camera.Size)
            return;
        // The view is centred on a point in front of the building, so that the building is in the upper half.
        var offset = FieldSpace.FromWorld(FieldSpace.Near) * size * .5f + _slot.SkinScreenOffset;
        camera.MoveCameraTo(_slot.Object.WorldPosition, size, offset: offset);
    }

    // As the tool of the world, the screen receives all presses outside its panel. So drags don't move the camera, and a click closes the screen.

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    bool IGestureControl.stopOnDrag => false;

    /// <summary>Closes the screen after a click or drag outside the panel, unless the building has signs: the player may just have missed one.</summary>
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && App.Pointers.TakesClicks(Object) && _signs.IsEmpty)
            Close();
    }
}
