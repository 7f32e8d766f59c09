namespace Corvane.Modules;

// Generates the bureau's orders. Client and server must use the same random numbers in the same order.
public sealed partial class ArchitectureBureau
{
    /// <summary>Generates an order that asks for items which no other order of the series has asked for.</summary>
    /// <param name="index">The index of the order in its series.</param>
    Order GenerateOrder(int index)
    {
        var required = ChooseItems(Config.orders.GetClamped(index)!);
        AnalyticsEvent.BureauNewOrder(endTime.TimeLeft, index).ServerTrack();
        return new() { character = GenerateCharacter(), required = required, award = OrderAwardGenerator.GenerateAward(required, Config) };
    }

    /// <summary>Chooses the items of an order and their amounts, and adds the items to <see cref="usedItems"/>.</summary>
    /// <remarks>If there are too few unused items, the order asks for the last one several times.</remarks>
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
            var item = DifficultyItemSelector.GetRandomItem(
                available: candidates,
                targetDifficulty: RNG.Instance.Range(settings.difficulty),
                orderboardItems: onBoard,
                amountLimits: Config.amountLimits,
                maxItemWeight: Config.maxItemWeight,
                amount: out int amount,
                accepts: IsFastEnough);
            if (candidates.Count > 1)
                candidates.Remove(item);
            usedItems.Add(item);
            required[i] = ItemStack.Item(item, amount);
        }
        return required;

        bool IsFastEnough(ItemData item, int amount) => item.GetCurrentDuration(amount) <= settings.maxDuration;
    }

    /// <summary>Chooses a character for the next order, if possible not that of the current order. Also moves on to the character's next text.</summary>
    CharacterData? GenerateCharacter()
    {
        var candidates = GameData.All<CharacterData>().Where(character => character.availableInBureau).ToList();
        if (candidates.Count == 0)
            return null;
        if (candidates.Count > 1 && order?.character is { } current)
            candidates.RemoveAll(current.Equals);
        var chosen = candidates[RNG.Instance.To(candidates.Count)];
        // The client shows the text to which this collection points.
        messages.GoOn(chosen, chosen.bureauMessages);
        return chosen;
    }
}
