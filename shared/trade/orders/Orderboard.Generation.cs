namespace Corvane.Modules;

// Generates the orders and their characters. Client and server must use the same random numbers in the same order.
public sealed partial class Orderboard
{
    static CitySlotData? CityHall => GlobalConfigs.Instance.slots.cityHall;

    /// <summary>Generates an order for a slot of the board.</summary>
    /// <param name="index">The index of the slot.</param>
    /// <param name="generators">The generators to ask, in this order. Null asks all.</param>
    /// <param name="completedOrder">The order that the player has just completed, or null.</param>
    /// <returns>Null if no character can place another order.</returns>
    public Order? GenerateOrder(int index, IEnumerable<OrderBoardGenerator>? generators = null, Order? completedOrder = null)
    {
        StartDay();
        CountCompleted(completedOrder);
        foreach (var generator in generators ?? OrderBoardConfig.Instance.Generators)
        {
            var order = generator.TryGenerateOrder(this);
            if (order == null)
                continue;
            order.character ??= GenerateCharacter(index);
            if (order.character == null)
                return null;
            order.type = generator.Type;
            order.generated = Timestamp.Now;
            order.i = totalOrders;
            totalOrders++;
            dailyOrders++;
            generator.OnOrderGenerated(this);
            DispatchServerEvent(new OrderGeneratedEvent(order));
            AnalyticsEvent.NewOrder(order).ServerTrack();
            return order;
        }
        Logger.Current.LogWarning($"Order must be generated {index}");
        throw new NotSupportedException("Order must be generated");
    }

    /// <summary>Chooses the character for a new order, preferably one without an order, and the building from which the order comes.</summary>
    /// <param name="index">The index of the order's slot.</param>
    /// <returns>Null if no character can place another order.</returns>
    public OrderCharacter? GenerateCharacter(int index)
    {
        var taken = orders.Select(order => order?.character).OfType<OrderCharacter>().ToList();
        var takenBuildings = taken.Select(character => character.building).ToHashSet();
        var available = PlayerCity.InstanceReadonly.AvailableCharacters;
        if (available.Count == 0)
            throw new AssertionException("No available characters in city");

        // A character without a free home is drawn, too, and then left out. Choosing only among the others would change the sequence of random numbers.
        var candidates = FindCandidates(index, taken, available);
        while (candidates.Count > 0)
        {
            int chosen = RNG.Instance.Range(0, candidates.Count);
            var character = candidates[chosen];
            var homes = available[character].Distinct().Where(home => !takenBuildings.Contains(home)).ToList();
            if (homes.Count > 0)
                return CreateCharacter(character, homes[RNG.Instance.Range(0, homes.Count)]);
            candidates.RemoveAt(chosen);
        }
        return InviteGuest(taken);
    }

    /// <summary>Lets a character of the open districts order from the city hall, because a home has only one order at a time and all are taken.</summary>
    /// <returns>Null if all these characters have an order.</returns>
    OrderCharacter? InviteGuest(List<OrderCharacter> taken)
    {
        var guests = WithoutOrder(PlayerCity.InstanceReadonly.CharactersInOpenedDistricts.Keys, taken);
        if (guests.Count == 0)
            return null;
        var guest = guests[RNG.Instance.Range(0, guests.Count)];
        var cityHall = SceneId.None;
        if (CityHall is CityBuildingSlotData hall)
            PlayerCity.InstanceReadonly.slots.GetBuilding(hall, out cityHall);
        return CreateCharacter(guest, cityHall);
    }

    /// <summary>Creates the character of an order, with the next text that this character says.</summary>
    OrderCharacter CreateCharacter(CharacterData person, SceneId home) =>
        new() { id = person.itemId, building = home, message = messages.GoOn(person, person.orderMessages) };

    static List<CharacterData> WithoutOrder(IEnumerable<CharacterData> characters, List<OrderCharacter> taken) =>
        [.. characters.Where(character => !taken.Exists(other => other.id == character.itemId))];

    /// <summary>Returns the characters who can place the order in the slot. The player's first order always comes from the same character.</summary>
    List<CharacterData> FindCandidates(int index, List<OrderCharacter> taken, OrderedDictionary<CharacterData, List<SceneId>> available)
    {
        var candidates = WithoutOrder(available.Keys, taken);
        if (candidates.Count == 0)
        {
            // All characters have an order, so one of them gets a second one. The two orders aren't next to each other on the board.
            candidates = [.. available.Keys];
            foreach (int neighbour in (ReadOnlySpan<int>)[index - 1, index + 1])
                if (orders.At(neighbour)?.character is { } character)
                    candidates.RemoveAll(candidate => candidate.itemId == character.id);
        }
        if (totalOrders > 0)
            return candidates;

        var first = OrderBoardConfig.Instance.firstOrderCharacter;
        if (first != null && available.ContainsKey(first))
            return [first];
        Logger.Current.LogError("First order character not available");
        return candidates;
    }

    /// <summary>Resets the daily counters if a new day has begun.</summary>
    void StartDay()
    {
        int today = GameTime.CurrentDay(Duration.Zero);
        if (today == day)
            return;
        day = today;
        dailyOrders = dailyCompleted = dailyCompletedHardcore = 0;
        dailyOrdersByType.Clear();
        dailyCompletedByType.Clear();
    }

    void CountCompleted(Order? order)
    {
        if (order == null)
            return;
        dailyCompleted++;
        if (order.type == OrderBoardGeneratorType.Hardcore)
            dailyCompletedHardcore++;
        // Only these types have a limit of their own for each day.
        if (order.type is OrderBoardGeneratorType.StorageFull or OrderBoardGeneratorType.StorageEmpty)
            dailyCompletedByType[order.type]++;
    }
}
