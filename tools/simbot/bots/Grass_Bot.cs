/*
 * Spawns random grass entities up to a limit, and harvests the first one present once its reward
 * fits into the storage.
 */
namespace Source.Bot;

/// <summary>Lets grass grow, and cuts it.</summary>
public sealed class Grass_Bot : BotModule<Grass>
{
    public sealed class Spawn : BotRequest<Grass.Spawn>
    {
        protected override Grass.Spawn? Setup(CorvaneRequestContext context)
        {
            var config = GrassData.Instance;
            // The cast drops any fraction, so a limit of 4.9 allows four entities.
            if (InstanceReadonly.entities.Count >= (int)config.maxCount.Current || !InstanceReadonly.spawnTime.Passed)
                return null;
            // New grass goes to the corner of the first expansion, whatever already stands there.
            var rect = GlobalConfigs.Instance.homeScene.expansions[0].rect;
            return new() { data = config.entities[context.random.Next(config.entities.Length)], x = rect.x, y = rect.y };
        }
    }

    public sealed class Harvest : BotRequest<Grass.Harvest>
    {
        protected override Grass.Harvest? Setup(CorvaneRequestContext context)
        {
            if (InstanceReadonly.entities.Count == 0)
                return null;
            var (sceneId, tuft) = InstanceReadonly.entities.First();
            // If this reward doesn't fit, no other entity is tried.
            return context.shared.inventory.EnoughStorageLimit(tuft.data.reward) ? new() { sceneId = sceneId } : null;
        }
    }
}
