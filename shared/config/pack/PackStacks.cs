using System.Globalization;

namespace Corvane;

/// <summary>Reads stacks, which content files write as <c>money:20 wheat:3</c>. Without a number, the amount is 1.</summary>
sealed class PackStacks(PackNames names)
{
    /// <summary>Creates a stack with the given amount.</summary>
    delegate ItemStack Creator(int amount);

    /// <summary>Stacks of currencies, experience and the like, by their names in content files. All other stacks contain a record.</summary>
    static readonly Dictionary<string, Creator> Currencies = new()
    {
        ["money"] = ItemStack.Money,
        ["cash"] = ItemStack.Cash,
        ["exp"] = ItemStack.Experience,
        ["storyPoints"] = amount => ItemStack.Currency(CurrencyType.StoryPoints, amount),
        ["blastEnergy"] = ItemStack.BlastEnergy,
        ["expeditionEnergy"] = ItemStack.ExpeditionEnergy,
        ["eventHP"] = amount => ItemStack.Currency(CurrencyType.EventHP, amount),
        ["population"] = ItemStack.Population,
        ["prosperity"] = ItemStack.Prosperity,
    };

    public ItemStack[] ReadAll(PackNode node) =>
        [.. PackSimpleValues.Expect(node, PackNodeKind.Text, "a text with stacks")
            .Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(stack => Read(node, stack))];

    public ItemStack ReadOne(PackNode node) => ReadAll(node) switch
    {
        [] => ItemStack.None,
        [var stack] => stack,
        _ => throw new PackValueException(node, "expected a single stack"),
    };

    ItemStack Read(PackNode node, string text)
    {
        string[] parts = text.Split(':');
        int amount = 1;
        if (parts.Length > 2 || parts.Length == 2 && !int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out amount))
            throw new PackValueException(node, $"'{text}' is not a stack, such as wheat:3");
        var create = FindCreator(node, parts[0]);
        return create(amount);
    }

    /// <summary>Returns how to create a stack of what a name stands for: a currency, a record or an item of an expedition.</summary>
    Creator FindCreator(PackNode node, string name)
    {
        if (Currencies.TryGetValue(name, out var currency))
            return currency;
        if (name.Split('#') is [var expedition, var nodeId])
            return GetExpeditionItem(node, expedition, nodeId);
        var record = names.Find(node, name, "stack of", record => GetCreator(record.Value) != null);
        return GetCreator(record.Value)!;
    }

    /// <summary>Returns how to create a stack of the item that a node of an expedition produces: <c>upriver#21</c> is the item of node 21.</summary>
    Creator GetExpeditionItem(PackNode node, string expedition, string nodeId)
    {
        var record = names.Find(node, expedition, typeof(ExpeditionData));
        bool hasItem = record.Components.Exists(entry => entry.Component is IExpeditionItemProducer && entry.Node["fileId"]!.Text == nodeId);
        if (!hasItem)
            throw new PackValueException(node, $"{record.FullName} has no node {nodeId} that produces an item");
        var id = ((ExpeditionData)record.Value).itemId;
        int index = int.Parse(nodeId, CultureInfo.InvariantCulture);
        return amount => new(StackType.ExpeditionItem, amount, id, index);
    }

    /// <summary>Returns how to create a stack of a record, or null if players can't own such records.</summary>
    static Creator? GetCreator(object record) => record switch
    {
        ItemData item => amount => ItemStack.Item(item, amount),
        SpecialItemData item => amount => ItemStack.SpecialItem(item, amount),
        TicketData ticket => amount => ItemStack.Ticket(ticket, amount),
        DropTable table => amount => ItemStack.Chest(table, amount),
        DecorData decor => amount => ItemStack.FarmDecor(decor, amount),
        CitySlotSkinData skin => amount => ItemStack.CitySlotSkin(skin, amount),
        BlastExpendableItemData item => amount => ItemStack.BlastExpendable(item, amount),
        EventCostItem item => amount => ItemStack.EventCostItem(item, amount),
        ExpeditionPowerItem item => amount => ItemStack.ExpeditionPowerItem(item, amount),
        ExpeditionCommonItemData item => amount => ItemStack.ExpeditionCommonItem(item, amount),
        EventData data => amount => ItemStack.EventScore(data, amount),
        // Players can have these only once, so the amount has no meaning.
        AvatarData avatar => _ => ItemStack.Avatar(avatar),
        CitySurpriseDecorSlotData decor => _ => ItemStack.SurpriseDecor(decor, duplicate: false),
        _ => null,
    };
}
