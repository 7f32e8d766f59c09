/*
 * Keeps the mills in InstanceReadonly.buildings running: one request empties occupied storage
 * slots, the other puts in an ingredient when the mill's reward is useful. Each request deals with
 * a single mill, the first one where something can be done.
 */
namespace Source.Bot;

/// <summary>Fills the feed mills and collects the feed.</summary>
public sealed class Manufacture_Bot : BotModule<Manufacture>
{
    public sealed class CollectItemsRequest : BotRequest<Manufacture.CollectItemsRequest>
    {
        protected override Manufacture.CollectItemsRequest? Setup(CorvaneRequestContext context)
        {
            var inventory = context.shared.inventory;
            int free = inventory.storageLimit - inventory.storage;
            foreach (var (sceneId, mill) in InstanceReadonly.buildings)
            {
                List<int> slots = [];
                for (int i = 0; i < mill.storage.Length; i++)
                {
                    if (!mill.storage[i].isOccupied)
                        continue;
                    // Only stacks of type Item take up room in the barn; other rewards count as
                    // zero. With 5 places free, slots holding 3 and 2 items leave 0, so both are
                    // collected.
                    free -= mill.storage[i].stack!.Where(stack => stack.stackType == StackType.Item).Sum(stack => stack.amount);
                    if (free >= 0)
                        slots.Add(i);
                }
                if (slots.Count > 0)
                    return new() { sceneId = sceneId, slots = [.. slots] };
            }
            return null;
        }
    }

    public sealed class PutItemRequest : BotRequest<Manufacture.PutItemRequest>
    {
        protected override Manufacture.PutItemRequest? Setup(CorvaneRequestContext context)
        {
            foreach (var (sceneId, mill) in InstanceReadonly.buildings)
            {
                var settings = mill.Data.manufacture;
                if (mill.CountFreeSlots() == 0 || !context.shared.IsUseful(settings.reward, out int priority))
                    continue;
                // One ingredient in stock is enough. Those tried before it without success are
                // remembered as missing, one step more urgent than the reward.
                foreach (var incoming in settings.incoming)
                    if (context.Enough(incoming.item, priority + 1))
                        return new() { sceneId = sceneId, incoming = incoming.item, multiplier = 1 };
            }
            return null;
        }
    }
}
