namespace Corvane.Modules;

// Who asks for what. The draws are part of the rules: a predicting client makes the same ones.
public sealed partial class Orderboard
{
    static CitySlotData? CityHall => GlobalConfigs.Instance.slots.cityHall;

    /// <param name="index">The place on the board.</param>
    /// <param name="generators">Asked in turn; all of them by default.</param>
    /// <param name="completedOrder">The order that was handed in to make room.</param>
    /// <returns>None when there is nobody to ask for it.</returns>
    public Order? GenerateOrder(int index, IEnumerable<OrderBoardGenerator>? generators = null, Order? completedOrder = null)
    {
        StartDay();
        CountCompleted(completedOrder);
        foreach (var generator in generators ?? OrderBoardConfig.Instance.Generators)
        {
            if (generator.TryGenerateOrder(this) is not { } order)
                continue;
            order.character ??= GenerateCharacter(index);
            if (order.character == null)
                return null;
            order.type = generator.Type;
            order.generated = Timestamp.Now;
            order.i = totalOrders++;
            dailyOrders++;
            generator.OnOrderGenerated(this);
            DispatchServerEvent(new OrderGeneratedEvent(order));
            AnalyticsEvent.NewOrder(order).ServerTrack();
            return order;
        }
        Logger.Current.LogWarning($"Order must be generated {index}");
        throw new NotSupportedException("Order must be generated");
    }

    /// <summary>Finds somebody who lives in the city, has no order on the board, and a house of which no other order comes.</summary>
    public OrderCharacter? GenerateCharacter(int index)
    {
        var taken = orders.Select(order => order?.character).OfType<OrderCharacter>().ToList();
        var takenBuildings = taken.Select(character => character.building).ToHashSet();
        var available = PlayerCity.InstanceReadonly.AvailableCharacters;
        if (available.Count == 0)
            throw new AssertionException("No available characters in city");

        var candidates = FindCandidates(index, taken, available);
        while (candidates.Count > 0)
        {
            int chosen = RNG.Instance.Range(0, candidates.Count);
            var character = candidates[chosen];
            var homes = available[character].Distinct().Where(home => !takenBuildings.Contains(home)).ToList();
            if (homes.Count > 0)
                return Send(character, homes[RNG.Instance.Range(0, homes.Count)]);
            candidates.RemoveAt(chosen);
        }

        // Somebody whose house isn't finished yet; the order comes from the city hall.
        var guests = PlayerCity.InstanceReadonly.CharactersInOpenedDistricts.Keys
            .Where(character => !taken.Exists(other => other.id == character.itemId)).ToList();
        if (guests.Count == 0)
            return null;
        var guest = guests[RNG.Instance.Range(0, guests.Count)];
        var cityHall = SceneId.None;
        if (CityHall is CityBuildingSlotData hall)
            PlayerCity.InstanceReadonly.slots.GetBuilding(hall, out cityHall);
        return Send(guest, cityHall);
    }

    /// <summary>They go on with what they have to say.</summary>
    OrderCharacter Send(CharacterData person, SceneId home) => new() { id = person.itemId, building = home, message = messages.GoOn(person, person.orderMessages) };

    List<CharacterData> FindCandidates(int index, List<OrderCharacter> taken, OrderedDictionary<CharacterData, List<SceneId>> available)
    {
        var candidates = available.Keys.Where(character => !taken.Exists(other => other.id == character.itemId)).ToList();
        if (candidates.Count == 0)
        {
            // Everybody has an order. At least neighbours on the board differ.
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
        if (order.type is OrderBoardGeneratorType.StorageFull or OrderBoardGeneratorType.StorageEmpty)
            dailyCompletedByType[order.type]++;
    }
}
