namespace Corvane.Modules;

// Updates the board after changes of the player's level, the town or the configuration.
public sealed partial class Orderboard
{
    /// <summary>Adapts the number of slots to the player's level, fills empty slots, and replaces orders that are no longer possible.</summary>
    public void Validate() => Validate(onLoad: false);

    /// <param name="onLoad">
    /// Whether the profile is being loaded. If no order can be generated then, the slot stays empty, so that the player can still log in.
    /// </param>
    void Validate(bool onLoad)
    {
        int count = (int)OrderBoardConfig.Instance.ordersCountByLevel.Current;
        if (orders.Length != count)
            orders = [.. orders.Take(count), .. new Order?[Math.Max(count - orders.Length, 0)]];
        for (int i = 0; i < orders.Length; i++)
        {
            try
            {
                orders[i] = Update(i, orders[i]);
            }
            catch (Exception failure) when (onLoad && failure is NotSupportedException or AssertionException)
            {
                Logger.Current.LogException(failure);
                orders[i] = null;
            }
        }
    }

    /// <summary>Returns the order that the slot contains from now on: the same one, perhaps with another character or home, or a new one.</summary>
    Order? Update(int index, Order? order)
    {
        if (order == null)
            return GenerateOrder(index);
        if (order.character?.Data == null)
        {
            order.character = GenerateCharacter(index);
            return order;
        }
        if (order.type == OrderBoardGeneratorType.DeleteMe)
        {
            // In this order's tutorial, the player removes it.
            bool isStillNeeded = !Tutorial.InstanceReadonly.IsFinished(TutorialId.OrderboardDeleteMeOrder);
            return isStillNeeded ? order : GenerateOrder(index);
        }
        if (HasHome(order.character))
            return order;
        bool hasMoved = TryMove(order.character);
        return hasMoved ? order : Replace(index, order);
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
            if (orders.Any(order => order?.character?.building == home))
                continue;
            character.building = home;
            return true;
        }
        return false;
    }

    /// <summary>Generates a new order for the slot. If the previous one has a cooldown, the rest of it also applies to the new one.</summary>
    Order? Replace(int index, Order order)
    {
        if (!order.IsCooldown)
            return GenerateOrder(index);
        // Predefined orders, such as the first ones of a new player, are kept for slots without a cooldown.
        var successor = GenerateOrder(index, OrderBoardConfig.Instance.RandomGenerators);
        successor?.SetCooldown(order.activeTime.TimeLeft);
        return successor;
    }
}
