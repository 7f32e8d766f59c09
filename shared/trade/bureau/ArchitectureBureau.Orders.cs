namespace Corvane.Modules;

// Generates the bureau's orders. Client and server must use the same random numbers in the same order.
public sealed partial class ArchitectureBureau
{
    /// <summary>Generates an order that asks for items which no other order of the series has asked for.</summary>
    /// <param name="index">The index of the order in its series.</param>
    Order GenerateOrder(int index)
    {
        int level = Config.GetItemsLevel(Inventory.InstanceReadonly.level);
        var candidates = ItemsMap.Instance.AvailableForBureau(level).Where(item => !usedItems.Exists(item.Equals)).ToList();
        if (candidates.Count == 0)
            throw new AssertionException("No items for order");
        var onBoard = Orderboard.InstanceReadonly.Required.Select(stack => stack.item).OfType<ItemData>().Distinct().ToList();
        int count = Config.slotCountWeights.SelectItem();
        var settings = Config.orders.GetClamped(index)!;

        var required = new ItemStack[count];
        for (int i = 0; i < count; i++)
        {
            var target = RNG.Instance.Range(settings.difficulty);
            var item = DifficultyItemSelector.GetRandomItem(candidates, target, onBoard, Config.amountLimits, Config.maxItemWeight,
                out int amount, (wanted, units) => wanted.GetCurrentDuration(units) <= settings.maxDuration);
            // Each item is used only once, except for the last candidate: the order then asks for it several times.
            if (candidates.Count > 1)
                candidates.Remove(item);
            usedItems.Add(item);
            required[i] = ItemStack.Item(item, amount);
        }
        AnalyticsEvent.BureauNewOrder(endTime.TimeLeft, index).ServerTrack();
        return new() { character = GenerateCharacter(), required = required, award = OrderAwardGenerator.GenerateAward(required, Config) };
    }

    /// <summary>Chooses a character for the next order, if possible not that of the current order, and the text that this character says.</summary>
    CharacterData? GenerateCharacter()
    {
        var candidates = GameData.All<CharacterData>().Where(character => character.availableInBureau).ToList();
        if (candidates.Count == 0)
            return null;
        if (candidates.Count > 1 && order?.character is { } current)
            candidates.RemoveAll(current.Equals);
        var chosen = candidates[RNG.Instance.To(candidates.Count)];
        // The character's next text. The client reads it from this collection.
        messages.GoOn(chosen, chosen.bureauMessages);
        return chosen;
    }
}
