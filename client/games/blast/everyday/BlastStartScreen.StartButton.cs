using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Games;

// The button that starts the next round. A round costs energy. Players who have too little can buy it with a ticket.
public sealed partial class BlastStartScreen
{
    static readonly Lkey Start = "Start";

    /// <summary>The ticket that buys the energy for the next round. Null if the player has enough energy, or no ticket.</summary>
    /// <remarks>Chosen together with the price on the button, so that a click always pays what the button shows.</remarks>
    ItemStack? _ticketToPay;

    public BlockButton StartButton { get; } = new BlockButton(Tone.Leaf, radius: 34) { FontSize = 52 }.Localized(Start);

    /// <summary>Chooses how the player pays for the round, and shows the price on the button.</summary>
    void UpdateCost()
    {
        // While a ticket is being used, the button keeps its price. The screen closes afterwards.
        if (Locked || Level is not { } level)
            return;
        var energy = level.LevelCost;
        // A round that was won before a restart was already paid for.
        bool lacksEnergy = !level.IsWon && !Inventory.InstanceReadonly.Enough(energy);
        _ticketToPay = lacksEnergy ? FindTicket(energy) : null;
        StartButton.Icon = (_ticketToPay ?? energy).GetIcon();
        // If the player can't pay at all, the button also shows how much energy there is: 0/1.
        bool canPay = !lacksEnergy || _ticketToPay != null;
        StartButton.Price = canPay ? $"{energy.amount}" : $"{Inventory.InstanceReadonly.blastEnergy}/{energy.amount}";
        _tickets.Object.Active = Inventory.InstanceReadonly.Count(ItemStack.Ticket(BlastData.EnergyTicketId, 1)) > 0;
    }

    static ItemStack? FindTicket(ItemStack energy)
    {
        var ticket = SharedUtils.GetTicketCost(energy);
        return ticket.exists && Inventory.InstanceReadonly.Enough(ticket) ? ticket : null;
    }

    /// <summary>Uses a ticket if necessary, then plays the round. A player who can't pay is offered energy after this screen has closed.</summary>
    async Task OnClickStart()
    {
        if (Level is not { } level)
            return;
        if (_ticketToPay is { } ticket)
        {
            // The lock ignores further clicks, which would use another ticket.
            using var busy = Lock();
            bool isPaid = await TryBuyEnergyForTicket(level, ticket);
            if (!isPaid)
                return;
        }
        await CloseAndPlay(level);
    }

    static Task<bool> TryBuyEnergyForTicket(BlastLevel level, ItemStack ticket) => UserGlobal.SendRequestIfEnough(
        [ticket], new Inventory.Buy { stacks = [level.LevelCost], location = LocationType.Blast, useTicket = true }, LocationType.Blast);

    /// <summary>Closes this screen and plays the round. Completes when the screen has opened again and shown the rewards.</summary>
    async Task CloseAndPlay(BlastLevel level)
    {
        // In the meantime, clicks don't reach the town, no other tutorials start and no screen opens automatically.
        using var world = WorldController.Instance!.Lock();
        using var tutorials = TutorialSystem.Lock(TutorialGroup.Blast);
        using var screens = AutoScreenSystem.Lock();
        using var backdrop = YardBackdrop.Show(PrepareTransition(level));
        Close();
        // Waits until the screen has closed.
        await this;
        await StartGame(level, backdrop);
    }

    /// <summary>Prepares the animation in which the truck and Avani move from this screen to their positions on the screen of the round.</summary>
    /// <returns>Null if energy is missing, or if the round was already won before a restart. They then fade out with the rest of this screen.</returns>
    YardTransition? PrepareTransition(BlastLevel level)
    {
        if (level.IsWon || !Inventory.InstanceReadonly.Enough(level.LevelCost))
            return null;
        var transition = new YardTransition();
        Object.Scene!.Add(transition);
        transition.Rect.LayoutNow();
        transition.Add(_trucks.Visible, CreateTruck(level));
        if (BlastScreen.HasHelper)
            transition.Add(_avani, new Figure(_avani.Person, AvaniHeight));
        return transition;
    }
}
