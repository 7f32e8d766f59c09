using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The button on a building's screen that opens the <see cref="SkinScreen"/>. Hidden if the building has no skins to choose from.</summary>
public sealed class SkinButton : UIComponent
{
    static readonly Lkey Looks = "Looks";

    CitySlotBehaviour? _slot;

    public SkinButton()
    {
        With = [new FadingPart()];
        Children = [new BlockButton(Tone.Milk) { Icon = "brush", FontSize = 30, Clicked = () => ShowLooks().Forget() }.Localized(Looks).In(Anchor.Fill)];
    }

    public void Setup(CitySlotBehaviour slot)
    {
        _slot = slot;
        Object.Active = slot.profileSlot.CanWearSkins && slot.AnySkinAvailable;
    }

    Task ShowLooks() =>
        _slot is { } slot ? ScreenController.LeaveFor(() => ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(slot))) : Task.CompletedTask;
}
