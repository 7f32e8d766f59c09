using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The base class of tooltips about a building's skins. They have a button that opens the <see cref="SkinScreen"/>.</summary>
public abstract class BaseCitySlotSkinTooltip : ClickableEntityTooltip
{
    protected BaseCitySlotSkinTooltip()
    {
        EditButton = new(Tone.Sky, "edit", 30) { Clicked = () => Slot?.Tap(OpenSkins) };
        var row = new Row { Gap = 20, Align = new(.5f), Children = [Content, EditButton] };
        Bubble = new Bubble(row) { Padding = new(26, 18, 22, 20), TailLength = 26 }.OverCenter();
        Children = [Bubble];
    }

    public override bool DestroyOnClose => true;

    public RoundButton EditButton { get; }

    /// <summary>The bubble with the content. It stays inside the window, even if the building is at the edge.</summary>
    public Bubble Bubble { get; }

    /// <summary>The part beside the button. Derived classes fill it.</summary>
    protected Panel Content { get; } = new() { With = [new Column { Gap = 8, Align = new(.5f) }] };

    protected CitySlotBehaviour? Slot => (CitySlotBehaviour?)entityBehaviour.Alive();

    public override Task Show(EntityBehaviour entity)
    {
        if (!Shown)
            Bubble.Pop();
        return base.Show(entity);
    }

    Task OpenSkins()
    {
        Close();
        return Slot is { } slot ? ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(slot)) : Task.CompletedTask;
    }
}
