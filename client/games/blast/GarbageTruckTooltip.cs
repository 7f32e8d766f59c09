using Corvane.Games;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>Shows over the sorting yard how many rounds can be played, or that there are new rewards. Hovering shows details.</summary>
public sealed class GarbageTruckTooltip : PinTooltip
{
    readonly Badge _count = new("", Tone.Sky, 22);
    readonly Panel _lines = new() { With = [new Column { Gap = 16, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }] };
    readonly Bubble _details;

    public GarbageTruckTooltip() : base("blastEnergy")
    {
        _details = new(_lines) { TailFrom = new(0, .5f), TailLength = 30, Padding = new(30, 24, 34, 28), Object = { Active = false } };
        (_details.Rect.Anchor, _details.Rect.Position) = (Anchor.Center with { Pivot = new(0, .5f) }, new(92, 70));
        Pin.Add(_count.Around(100, 10));
        Pin.Object.Add(new Hover(ShowDetails));
        Object.AddChild(_details);
    }

    /// <summary>The number of rounds that the player can pay for, with energy or tickets.</summary>
    public static int Rounds => Inventory.InstanceReadonly.blastEnergy + Inventory.InstanceReadonly.items[BlastData.EnergyTicketId];

    public void UpdateState()
    {
        int rounds = Rounds;
        Pin.Icon = rounds > 0 ? "blastEnergy" : "ruby";
        _count.Text = rounds > 0 ? $"{rounds}" : "!";
        if (_details.Object.Active)
            FillDetails();
    }

    void ShowDetails(bool visible)
    {
        _details.Object.Active = visible;
        if (visible)
            FillDetails();
    }

    void FillDetails()
    {
        _lines.Object.DestroyChildren();
        var (wallet, data) = (Inventory.InstanceReadonly, BlastData.Instance);
        _lines.Add(Lettering.Plain("", 36).Localized(GlobalConfigs.Instance.slots.garbageTruck.caption));
        AddLine("blastEnergy", $"{wallet.blastEnergy}/{wallet.currency[CurrencyType.BlastEnergy].GetLimit()}", GameSceneBlast.Get()?.Range?.end, "+1");
        AddLine(ItemStack.Ticket(BlastData.EnergyTicketId, 1).GetIcon(), $"{wallet.items[BlastData.EnergyTicketId]}");
        if (Blast.InstanceReadonly.DailyUnlocked && data.dailyRewards.Length > 0)
            AddLine("ruby", $"{Math.Min(Blast.InstanceReadonly.GetCompletedToday(), data.dailyRewards[^1].completed)}/{data.dailyRewards[^1].completed}",
                BlastDailyView.Tomorrow);
    }

    /// <summary>Adds a line to the details.</summary>
    /// <param name="icon">The name of the icon.</param>
    /// <param name="count">The current amount.</param>
    /// <param name="change">The time at which the amount changes, shown as a countdown. Null if the amount doesn't change.</param>
    /// <param name="changes">The change at that time, such as "+1".</param>
    void AddLine(string icon, string count, Timestamp? change = null, string changes = "")
    {
        var line = new Panel { With = [new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true }], Rect = { Size = new(0, 48) } };
        line.Add(new Panel
        {
            Rect = { Size = new(132, 48) },
            With = [new Row { Gap = 10, Align = new(0, .5f) }],
            Children = [Icons.Inline(icon, 66), Lettering.Plain(count, 32)]
        });
        if (change is { } moment)
        {
            if (changes != "")
                line.Add(Lettering.Plain(changes, 28, Palette.Mocha));
            line.Add(new TimeLabel("", Palette.Mocha, 28).Localized(new LTimeLeft(moment)));
        }
        _lines.Add(line);
    }

    sealed class Hover(Action<bool> changed) : UIComponent, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEvent e) => changed(true);

        public void OnPointerExit(PointerEvent e) => changed(false);
    }
}
