using System.Globalization;

namespace Corvane;

/// <summary>Reads stacks, which content files write as <c>money:20 wheat:3</c>. Without a number, the amount is 1.</summary>
sealed class PackStacks(PackNames names)
{
    static readonly Dictionary<string, Func<int, ItemStack>> Plain = new()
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
        if (Plain.TryGetValue(parts[0], out var plain))
            return plain(amount);
        if (parts[0].Split('#') is [var expedition, var nodeId])
            return ReadExpeditionItem(node, expedition, nodeId, amount);
        return Of(names.Find(node, parts[0], "stack of", record => Of(record.Value, 1) is not null).Value, amount)!.Value;
    }

    /// <summary>Reads a stack of the item that a node of an expedition produces: <c>upriver#21:26</c> means 26 units from node 21.</summary>
    ItemStack ReadExpeditionItem(PackNode node, string expedition, string nodeId, int amount)
    {
        var record = names.Find(node, expedition, typeof(ExpeditionData));
        return record.Components.Exists(entry => entry.Component is IExpeditionItemProducer && entry.Node["fileId"]!.Text == nodeId)
            ? new(StackType.ExpeditionItem, amount, ((ExpeditionData)record.Value).itemId, int.Parse(nodeId, CultureInfo.InvariantCulture))
            : throw new PackValueException(node, $"{record.FullName} has no node {nodeId} that produces an item");
    }

    /// <summary>Creates a stack of the given record, or returns null if players can't own such records.</summary>
    /// <remarks>Ignores the amount for avatars and decorations that players can have only once.</remarks>
    static ItemStack? Of(object thing, int amount) => thing switch
    {
        ItemData item => ItemStack.Item(item, amount),
        SpecialItemData item => ItemStack.SpecialItem(item, amount),
        TicketData ticket => ItemStack.Ticket(ticket, amount),
        DropTable table => ItemStack.Chest(table, amount),
        AvatarData avatar => ItemStack.Avatar(avatar),
        DecorData decor => ItemStack.FarmDecor(decor, amount),
        CitySlotSkinData skin => ItemStack.CitySlotSkin(skin, amount),
        CitySurpriseDecorSlotData decor => ItemStack.SurpriseDecor(decor, duplicate: false),
        BlastExpendableItemData item => ItemStack.BlastExpendable(item, amount),
        EventCostItem item => ItemStack.EventCostItem(item, amount),
        ExpeditionPowerItem item => ItemStack.ExpeditionPowerItem(item, amount),
        ExpeditionCommonItemData item => ItemStack.ExpeditionCommonItem(item, amount),
        EventData data => ItemStack.EventScore(data, amount),
        _ => null,
    };
}
