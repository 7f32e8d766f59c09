using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses at random the character who places an order, and the building from which the order comes.</summary>
/// <remarks>Client and server must draw the same random numbers, so their order must stay the same.</remarks>
/// <param name="board">The board for which the order is generated.</param>
/// <param name="slot">The index of the order's slot.</param>
sealed class OrderCharacterChoice(Orderboard board, int slot)
{
    /// <summary>The characters who have an order on the board.</summary>
    readonly List<OrderCharacter> _taken = [.. board.orders.Select(order => order?.character).OfType<OrderCharacter>()];

    /// <summary>Chooses a resident of the town or, if orders come from all homes already, a guest of the city hall.</summary>
    /// <returns>Null if no character can place another order.</returns>
    public (CharacterData Person, SceneId Building)? Draw()
    {
        var residents = PlayerCity.InstanceReadonly.AvailableCharacters;
        if (residents.Count == 0)
            throw new AssertionException("No available characters in city");
        return DrawResident(residents) ?? DrawGuest();
    }

    /// <summary>Chooses a character, and a home of the character from which no order comes yet. Returns null if there is none.</summary>
    /// <param name="residents">All residents with their homes.</param>
    (CharacterData, SceneId)? DrawResident(OrderedDictionary<CharacterData, List<SceneId>> residents)
    {
        var takenHomes = _taken.Select(character => character.building).ToHashSet();
        var candidates = FindCandidates(residents);
        while (candidates.Count > 0)
        {
            // Characters without a free home are drawn, too. Leaving them out earlier would change the sequence of random numbers.
            var person = DrawFrom(candidates);
            var freeHomes = residents[person].Distinct().Where(home => !takenHomes.Contains(home)).ToList();
            if (freeHomes.Count > 0)
                return (person, DrawFrom(freeHomes));
            candidates.Remove(person);
        }
        return null;
    }

    /// <summary>Returns the residents who don't have an order yet. If all have one, returns those who can get a second one.</summary>
    List<CharacterData> FindCandidates(OrderedDictionary<CharacterData, List<SceneId>> residents)
    {
        bool isPlayersFirstOrder = board.totalOrders < 1;
        if (isPlayersFirstOrder)
        {
            var first = OrderBoardConfig.Instance.firstOrderCharacter;
            if (first != null && residents.ContainsKey(first))
                return [first];
            Logger.Current.LogError("First order character not available");
        }

        var free = WithoutOrder(residents.Keys);
        // Two orders of one character mustn't be next to each other on the board.
        return free.Count > 0 ? free : [.. residents.Keys.Where(person => !HasOrder(person, slot - 1) && !HasOrder(person, slot + 1))];
    }

    /// <summary>Chooses a character of the open districts without an order, even one whose home isn't built yet. Returns null if there is none.</summary>
    (CharacterData, SceneId)? DrawGuest()
    {
        var guests = WithoutOrder(PlayerCity.InstanceReadonly.CharactersInOpenedDistricts.Keys);
        if (guests.Count == 0)
            return null;
        var guest = DrawFrom(guests);
        var cityHall = SceneId.None;
        if (GlobalConfigs.Instance.slots.cityHall is { } building)
            PlayerCity.InstanceReadonly.slots.GetBuilding(building, out cityHall);
        return (guest, cityHall);
    }

    List<CharacterData> WithoutOrder(IEnumerable<CharacterData> characters) =>
        [.. characters.Where(person => !_taken.Exists(other => other.id == person.itemId))];

    /// <summary>Returns whether the order in a slot comes from the character. False if the board has no such slot.</summary>
    bool HasOrder(CharacterData person, int index) => board.orders.At(index)?.character?.id == person.itemId;

    static T DrawFrom<T>(List<T> choices) => choices[RNG.Instance.Range(0, choices.Count)];
}
