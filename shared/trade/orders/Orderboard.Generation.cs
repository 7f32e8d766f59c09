namespace Corvane.Modules;

// Generates the orders, and counts those of each day. Client and server must use the same random numbers in the same order.
public sealed partial class Orderboard
{
    /// <summary>Generates an order for a slot of the board. The caller puts it there.</summary>
    /// <param name="index">The index of the slot.</param>
    /// <param name="generators">The generators to ask, in this order. Null asks all.</param>
    /// <param name="completedOrder">The order that the player has just completed, or null. Counts for today before the generators check their limits.</param>
    /// <returns>Null if no character can place another order.</returns>
    /// <exception cref="NotSupportedException">None of the generators has an order. Can't happen if the default generator is asked.</exception>
    public Order? GenerateOrder(int index, IEnumerable<OrderBoardGenerator>? generators = null, Order? completedOrder = null)
    {
        StartDay();
        if (completedOrder != null)
            CountCompleted(completedOrder);

        foreach (var generator in generators ?? OrderBoardConfig.Instance.Generators)
        {
            var order = generator.TryGenerateOrder(this);
            if (order == null)
                continue;
            order.character ??= GenerateCharacter(index);
            if (order.character == null)
                return null; // The order is dropped, although generating it has used random numbers.
            Register(order, generator);
            return order;
        }
        Logger.Current.LogWarning($"Order must be generated {index}");
        throw new NotSupportedException("Order must be generated");
    }

    /// <summary>Chooses the character for an order in the given slot, and the next text that this character says.</summary>
    /// <returns>Null if no character can place another order.</returns>
    public OrderCharacter? GenerateCharacter(int index)
    {
        if (new OrderCharacterChoice(this, index).Draw() is not (var person, var building))
            return null;
        return new() { id = person.itemId, building = building, message = messages.GoOn(person, person.orderMessages) };
    }

    /// <summary>Numbers a new order and counts it.</summary>
    void Register(Order order, OrderBoardGenerator generator)
    {
        order.type = generator.Type;
        order.generated = Timestamp.Now;
        order.i = totalOrders;
        totalOrders++;
        dailyOrders++;
        generator.OnOrderGenerated(this); // Some generators count their orders here, for example in dailyOrdersByType.
        DispatchServerEvent(new OrderGeneratedEvent(order));
        AnalyticsEvent.NewOrder(order).ServerTrack();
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

    /// <summary>Counts an order that the player has completed today. <see cref="Register"/> counts the generated ones.</summary>
    void CountCompleted(Order order)
    {
        dailyCompleted++;
        if (order.type == OrderBoardGeneratorType.Hardcore)
            dailyCompletedHardcore++;
        // Only these types have a limit of their own for each day.
        if (order.type is OrderBoardGeneratorType.StorageFull or OrderBoardGeneratorType.StorageEmpty)
            dailyCompletedByType[order.type]++;
    }
}
