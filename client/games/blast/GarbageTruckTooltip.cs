using Corvane.Games;
using Corvane.Gui.World;

namespace Corvane.Gui.Games;

/// <summary>Shows over the sorting yard how many rounds can be played, or that there are new rewards. Hovering shows details.</summary>
public sealed class GarbageTruckTooltip : PinTooltip
{
    readonly Badge _count = new("", Tone.Sky, 22);
    readonly Column _lines = new() { Gap = 16, Align = new(0, .5f), FitsWidth = true, FitsHeight = true };

    /// <summary>The details, shown while the pointer is over the pin.</summary>
    readonly Bubble _details;

    public GarbageTruckTooltip() : base("blastEnergy")
    {
        _details = new(_lines) { TailFrom = new(0, .5f), TailLength = 30, Padding = new(30, 24, 34, 28), Object = { Active = false } };
        _details.Rect.Anchor = Anchor.Center with { Pivot = new(0, .5f) };
        _details.Rect.Position = new(92, 70);
        Pin.Add(_count.Around(100, 10));
        Pin.Object.Add(new Hover(ShowDetails));
        Object.AddChild(_details);
    }

    /// <summary>The number of rounds that the player can pay for, with energy or tickets.</summary>
    public static int Rounds => Inventory.InstanceReadonly.blastEnergy + Inventory.InstanceReadonly.items[BlastData.EnergyTicketId];

    /// <summary>Updates the number of rounds. If there are none, the sign announces new rewards: the building shows it only for one of these reasons.</summary>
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
        _lines.Add(Lettering.Plain("", 36).Localized(GlobalConfigs.Instance.slots.garbageTruck.caption));
        var wallet = Inventory.InstanceReadonly;
        int energyLimit = wallet.currency[CurrencyType.BlastEnergy].GetLimit();
        var nextEnergy = GameSceneBlast.Get()?.Range?.end;
        AddLine("blastEnergy", $"{wallet.blastEnergy}/{energyLimit}", nextEnergy, gain: "+1");
        AddLine(ItemStack.Ticket(BlastData.EnergyTicketId, 1).GetIcon(), $"{wallet.items[BlastData.EnergyTicketId]}");

        var dailyRewards = BlastData.Instance.dailyRewards;
        if (!Blast.InstanceReadonly.DailyUnlocked || dailyRewards.Length == 0)
            return;
        int roundsForAll = dailyRewards[^1].completed;
        int wonToday = Math.Min(Blast.InstanceReadonly.GetCompletedToday(), roundsForAll);
        AddLine("ruby", $"{wonToday}/{roundsForAll}", changeTime: BlastDailyView.Tomorrow);
    }

    /// <param name="changeTime">The time at which the amount changes, shown as a countdown. Null if the amount doesn't change.</param>
    /// <param name="gain">What the player gets at that time, such as "+1".</param>
    void AddLine(string icon, string count, Timestamp? changeTime = null, string gain = "")
    {
        var amount = new Row { Gap = 10, Align = new(0, .5f), Children = [Icons.Inline(icon, 66), Lettering.Plain(count, 32)] };
        var line = new Row { Gap = 18, Align = new(0, .5f), Children = [amount.Sized(132, 48)] };
        if (changeTime is { } time)
        {
            if (gain != "")
                line.Add(Lettering.Plain(gain, 28, Palette.Mocha));
            line.Add(new TimeLabel("", Palette.Mocha, 28).Localized(new LTimeLeft(time)));
        }
        _lines.Add(line.Sized(height: 48));
    }

    sealed class Hover(Action<bool> changed) : UIComponent, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEvent e) => changed(true);

        public void OnPointerExit(PointerEvent e) => changed(false);
    }
}
