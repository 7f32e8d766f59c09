namespace Corvane.Modules;

// Updates the board after changes of the player's level, the town or the configuration.
public sealed partial class Orderboard
{
    /// <summary>Adapts the number of slots to the player's level, fills empty slots, and replaces orders that are no longer possible.</summary>
    public void Validate()
    {
        SetSlotCount();
        for (int i = 0; i < orders.Length; i++)
            orders[i] = Update(i, orders[i]);
    }

    /// <summary>Does the same as <see cref="Validate"/> while a profile is loaded. Errors leave slots empty, so that the player can still log in.</summary>
    void ValidateOnLoad()
    {
        SetSlotCount();
        for (int i = 0; i < orders.Length; i++)
        {
            try
            {
                orders[i] = Update(i, orders[i]);
            }
            catch (Exception failure) when (failure is NotSupportedException or AssertionException)
            {
                // The generators have no order for this slot, or no character lives in the town.
                Logger.Current.LogException(failure);
                orders[i] = null;
            }
        }
    }

    void SetSlotCount()
    {
        var slots = orders;
        Array.Resize(ref slots, (int)OrderBoardConfig.Instance.ordersCountByLevel.Current);
        orders = slots;
    }

    /// <summary>Returns the order that the slot contains from now on: the same one, perhaps with another character or home, or a new one.</summary>
    /// <returns>Null if the slot needs a new order, but no character can place one.</returns>
    Order? Update(int index, Order? order)
    {
        if (order == null)
            return GenerateOrder(index);
        if (order.character is not { Data: not null } character)
        {
            // The character no longer exists, or none was available when the order last needed one.
            order.character = GenerateCharacter(index);
            return order;
        }
        // The tutorial about removing orders has its own order, which stays until the player has finished the tutorial.
        if (order.type == OrderBoardGeneratorType.DeleteMe)
            return Tutorial.InstanceReadonly.IsFinished(TutorialId.OrderboardDeleteMeOrder) ? GenerateOrder(index) : order;
        bool canStay = HasHome(character) || TryMove(character);
        return canStay ? order : GenerateSuccessor(index, order);
    }

    /// <summary>Returns whether the character can order from the building. Guests order from the city hall, where they don't live.</summary>
    static bool HasHome(OrderCharacter character)
    {
        if (CityData.Instance.GetSlot(character.building) is not CityBuildingInstanceData home)
            return true; // Only characters with a known building can lose their home.
        return home.characters.Any(character.Data!.Equals) || home.SlotData?.itemId == GlobalConfigs.Instance.slots.cityHall?.itemId;
    }

    /// <summary>Moves the character to another of its homes from which nobody orders.</summary>
    /// <returns>False if there is none.</returns>
    bool TryMove(OrderCharacter character)
    {
        foreach (var home in PlayerCity.InstanceReadonly.CharacterBuildings(character.Data!))
        {
            bool isTaken = orders.Any(order => order?.character?.building == home);
            if (isTaken)
                continue;
            character.building = home;
            return true;
        }
        return false;
    }

    /// <summary>Generates the next order for the slot. If the previous one has a cooldown, the rest of it also applies to the new one.</summary>
    Order? GenerateSuccessor(int index, Order previous)
    {
        if (!previous.IsCooldown)
            return GenerateOrder(index);
        // Leaves predefined orders, such as the first ones of a new player, for later.
        var successor = GenerateOrder(index, OrderBoardConfig.Instance.RandomGenerators);
        successor?.SetCooldown(previous.activeTime.TimeLeft);
        return successor;
    }
}
