namespace Corvane.Gui.Trade;

/// <summary>The tooltip of a crate: the experience points for loading it, and buttons that load it with the items or with a ticket.</summary>
public sealed class CargoNeedItemTooltipView : TooltipBase
{
    static readonly Lkey Load = "Load";

    readonly Amount _experience = new("exp", "", 32);
    Action<bool>? _use;
    CargoNeedItemView? _crate;

    public CargoNeedItemTooltipView()
    {
        LoadButton.Clicked = () => Use(false);
        TicketButton.Clicked = () => Use(true);
        Bubble.Add(new Row { Gap = 14, Align = new(.5f), Children = [_experience, LoadButton.Sized(190, 76), TicketButton.Sized(124, 76)] });
    }

    public BlockButton LoadButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 36 }.Localized(Load);

    /// <summary>The button that uses a ticket instead of the items. Hidden if the player has no ticket.</summary>
    public BlockButton TicketButton { get; } = new(Tone.Milk) { Icon = "cargoTicket", FontSize = 32 };

    /// <param name="use">Loads the crate. Its argument is whether to use a ticket.</param>
    public void SetAndShow(CargoNeedItemView crate, ItemStack item, Action<bool> use)
    {
        _use = use;
        int tickets = Inventory.InstanceReadonly.Count(CargoportConfig.Instance.Ticket);
        _experience.Text = $"+{Cargoport.GetExperience(item):N0}";
        _experience.Object.Active = !Inventory.InstanceReadonly.MaxLevelReached;
        LoadButton.Tone = Inventory.InstanceReadonly.Enough(item) ? Tone.Leaf : Tone.Milk;
        TicketButton.Price = $"{tickets}";
        TicketButton.Object.Active = tickets > 0;
        _crate?.IsChosen = false;
        _crate = crate;
        _crate.IsChosen = true;
        Show(crate.Rect, null);
    }

    public override void Close()
    {
        _crate?.IsChosen = false;
        base.Close();
    }

    void Use(bool hasTicket)
    {
        Close();
        _use?.Invoke(hasTicket);
    }
}
