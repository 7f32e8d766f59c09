namespace Corvane.Modules;

// Generates the bureau's orders, in which a character asks for items and promises an award. Client and server must generate the same orders, so the random
// numbers must always be used in the same order.
public sealed partial class ArchitectureBureau
{
    /// <summary>Generates an order that asks for items which no other order of the series has asked for.</summary>
    /// <param name="index">The index of the order in its series, on which its difficulty depends.</param>
    Order GenerateOrder(int index)
    {
        var settings = Config.orders.GetClamped(index)!; // The last entry applies to all further orders.
        var required = ChooseItems(settings);
        AnalyticsEvent.BureauNewOrder(endTime.TimeLeft, index).ServerTrack();
        // The character must be drawn before the award, because both use random numbers.
        return new() { character = GenerateCharacter(), required = required, award = OrderAwardGenerator.GenerateAward(required, Config) };
    }

    /// <summary>Chooses the items of an order and their amounts, and adds the items to <see cref="usedItems"/>.</summary>
    ItemStack[] ChooseItems(ArchitectureBureauData.OrderData settings)
    {
        int level = Config.GetItemsLevel(Inventory.InstanceReadonly.level);
        var candidates = ItemsMap.Instance.AvailableForBureau(level).Where(item => !usedItems.Exists(item.Equals)).ToList();
        if (candidates.Count == 0)
            throw new AssertionException("No items for order");
        var onBoard = Orderboard.InstanceReadonly.Required.Select(stack => stack.item).OfType<ItemData>().Distinct().ToList();

        var required = new ItemStack[Config.slotCountWeights.SelectItem()];
        for (int i = 0; i < required.Length; i++)
        {
            var (item, amount) = DrawItem(candidates, onBoard, settings);
            required[i] = ItemStack.Item(item, amount);
            usedItems.Add(item);
            // The last candidate remains, so that there is always an item to choose. The order can then ask for it several times.
            if (candidates.Count > 1)
                candidates.Remove(item);
        }
        return required;
    }

    /// <summary>Draws an item, and the amount of it that brings the difficulty nearest to a random value from the order's settings.</summary>
    /// <param name="onBoard">Items that are less likely, because the order board already asks for them.</param>
    static (ItemData Item, int Amount) DrawItem(List<ItemData> candidates, List<ItemData> onBoard, ArchitectureBureauData.OrderData settings)
    {
        var difficulty = RNG.Instance.Range(settings.difficulty);
        var item = DifficultyItemSelector.GetRandomItem(
            candidates, difficulty, onBoard, Config.amountLimits, Config.maxItemWeight, out int amount, accepts: IsFastEnough);
        return (item, amount);

        bool IsFastEnough(ItemData item, int amount) => item.GetCurrentDuration(amount) <= settings.maxDuration;
    }

    /// <summary>Chooses a character for the next order, and what the character says with it. Returns null if no character is available.</summary>
    CharacterData? GenerateCharacter()
    {
        var chosen = DrawCharacter();
        // The client shows the text to which "messages" points. This moves on to the character's next one.
        if (chosen != null)
            messages.GoOn(chosen, chosen.bureauMessages);
        return chosen;
    }

    /// <summary>Draws one of the characters who can give orders, if possible not that of the current order.</summary>
    CharacterData? DrawCharacter()
    {
        var candidates = GameData.All<CharacterData>().Where(character => character.availableInBureau).ToList();
        if (candidates.Count == 0)
            return null;
        if (candidates.Count > 1 && order?.character is { } current)
            candidates.RemoveAll(current.Equals);
        return candidates[RNG.Instance.To(candidates.Count)];
    }
}
