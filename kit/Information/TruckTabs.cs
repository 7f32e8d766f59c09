namespace Corvane.Kit;

/// <summary>Several trucks in the same place, of which one is visible. Above them is a button for each truck.</summary>
/// <remarks>The caller handles the clicks on the buttons, usually with <see cref="SwitchTo"/>.</remarks>
public sealed class TruckTabs : UIComponent
{
    readonly BlockButton[] _buttons;

    /// <summary>Contains the trucks. It takes all clicks, so that a click beside the crates isn't a click outside the window.</summary>
    readonly Panel _place = new() { With = [new TouchArea()] };

    /// <summary>The trucks, in the order of their buttons.</summary>
    GoalTruck[] _trucks = [];

    public TruckTabs(params BlockButton[] buttons)
    {
        _buttons = buttons;
        Rect.Size = new(520, 900);
        var line = new Row { Gap = 16 };
        foreach (var button in buttons)
            line.Add(button.Sized(222, 84));
        Children = [line.In(Anchor.Top), _place.Sized(height: 824).In(Anchor.FillBottom)];
    }

    public GoalTruck Visible => Array.Find(_trucks, truck => truck.Object.Active) ?? throw new InvalidOperationException("There are no trucks yet.");

    /// <summary>Replaces all trucks, and shows the first one.</summary>
    /// <param name="trucks">The trucks, in the order of their buttons.</param>
    public void Fill(params GoalTruck[] trucks)
    {
        _trucks = trucks;
        _place.Refill(trucks.Select(truck => truck.In(Anchor.TopLeft)));
        Select(_buttons[0]);
    }

    /// <summary>Shows the truck of a button that the player has clicked. Its crates appear with an animation.</summary>
    public void SwitchTo(BlockButton button)
    {
        Select(button);
        foreach (var crate in Visible.Crates)
            crate.Pop();
    }

    void Select(BlockButton chosen)
    {
        foreach (var (button, truck) in _buttons.Zip(_trucks))
        {
            truck.Object.Active = button == chosen;
            button.Tone = button == chosen ? Tone.Honey : Tone.Milk;
        }
    }
}
