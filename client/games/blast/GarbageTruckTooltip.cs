using Corvane.Games;
using Corvane.Gui.World;

namespace Corvane.Gui.Games;

/// <summary>The sign over the sorting yard, which the configuration calls garbage truck. Hovering shows details.</summary>
/// <remarks><see cref="GarbageTruckEntityBehaviour"/> shows it when the player can play a round, or when a new day offers new rewards.</remarks>
public sealed class GarbageTruckTooltip : PinTooltip
{
    const string EnergyIcon = "blastEnergy", DailyRewardIcon = "ruby";

    readonly Badge _count = new("", Tone.Sky, 22);

    /// <summary>The bubble with the details, and the lines in it. Visible while the pointer is over the pin.</summary>
    readonly Bubble _details;
    readonly Column _lines = new() { Gap = 16, Align = new(0, .5f), FitsWidth = true, FitsHeight = true };

    public GarbageTruckTooltip() : base(EnergyIcon)
    {
        Pin.Add(_count.On(Anchor.TopRight, y: 10));
        Pin.Object.Add(new Hover(ShowDetails));
        _details = new(_lines) { TailFrom = new(0, .5f), TailLength = 30, Padding = new(30, 24, 34, 28), Object = { Active = false } };
        // To the right of the pin, at the height of its icon.
        _details.Rect.Anchor = Anchor.Center with { Pivot = new(0, .5f) };
        _details.Rect.Position = new(92, 70);
        Object.AddChild(_details);
    }

    /// <summary>The number of rounds that the player can pay for, with energy or tickets.</summary>
    public static int Rounds => Inventory.InstanceReadonly.blastEnergy + Inventory.InstanceReadonly.items[BlastData.EnergyTicketId];

    /// <summary>Updates everything that is visible. Called for example when the player's energy has changed or a new day begins.</summary>
    public void UpdateState()
    {
        int rounds = Rounds;
        // Without rounds, the sign announces new daily rewards.
        Pin.Icon = rounds > 0 ? EnergyIcon : DailyRewardIcon;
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

    /// <summary>Lists the player's energy, tickets and, if they are unlocked, the progress of the daily rewards.</summary>
    void FillDetails()
    {
        var wallet = Inventory.InstanceReadonly;
        string energy = $"{wallet.blastEnergy}/{wallet.currency[CurrencyType.BlastEnergy].GetLimit()}";
        // The range is null while the energy is full.
        UIComponent[] nextEnergy = GameSceneBlast.Get()?.Range is { } wait ? [Lettering.Plain("+1", 28, Palette.Mocha), CreateCountdown(wait.end)] : [];
        _lines.Refill(
            Lettering.Plain("", 36).Localized(GlobalConfigs.Instance.slots.garbageTruck.caption),
            CreateLine(EnergyIcon, energy, nextEnergy),
            CreateLine(ItemStack.Ticket(BlastData.EnergyTicketId, 1).GetIcon(), $"{wallet.items[BlastData.EnergyTicketId]}"));
        if (Blast.InstanceReadonly.DailyUnlocked && BlastData.Instance.dailyRewards is [.., var last])
        {
            int wonToday = Math.Min(Blast.InstanceReadonly.GetCompletedToday(), last.completed);
            _lines.Add(CreateLine(DailyRewardIcon, $"{wonToday}/{last.completed}", CreateCountdown(BlastDailyView.Tomorrow)));
        }
    }

    /// <param name="change">When the amount changes next, and by how much. Empty if it doesn't change automatically.</param>
    static Row CreateLine(string icon, string amount, params UIComponent[] change)
    {
        var start = new Row { Gap = 10, Align = new(0, .5f), Children = [Icons.Inline(icon, 66), Lettering.Plain(amount, 32)] };
        return new Row { Gap = 18, Align = new(0, .5f), Children = [start.Sized(132, 48), .. change] }.Sized(height: 48);
    }

    static TimeLabel CreateCountdown(Timestamp end) => new TimeLabel("", Palette.Mocha, 28).Localized(new LTimeLeft(end));

    sealed class Hover(Action<bool> changed) : UIComponent, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEvent e) => changed(true);

        public void OnPointerExit(PointerEvent e) => changed(false);
    }
}
