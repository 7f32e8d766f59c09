/*
 * Upgrades town buildings, builds decorations and unlocks districts in order. Buildings and
 * decorations both take two phases, paying to start and then finishing after stepTime has passed.
 * One request type, UpgradeBuilding, covers both phases of a building, while decorations use
 * StartBuildDecor and then CompleteBuildDecor. Each Setup returns the first candidate that
 * qualifies.
 */
namespace Source.Bot;

/// <summary>Builds and upgrades the town.</summary>
public sealed class PlayerCity_Bot : BotModule<PlayerCity>
{
    public sealed class UpgradeBuilding : BotRequest<PlayerCity.UpgradeBuilding>
    {
        public override int simulationPriority => 100;

        protected override PlayerCity.UpgradeBuilding? Setup(CorvaneRequestContext context)
        {
            foreach (var lot in CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>())
                if (InstanceReadonly.IsDistrictUnlocked(lot.DistrictId) && lot.SlotData is CityBuildingSlotData data
                    && lot.initialLevel < data.availableLevels.Length && CanGoOn(lot.sceneId, context))
                    return new() { sceneId = lot.sceneId };
            return null;
        }

        /// <summary>
        /// Tells whether the building can take its next step. During construction that step costs
        /// finishCost and needs stepTime to have passed; otherwise it costs the level's cost. The
        /// finishing cost is checked before the time, so that missing goods are remembered while
        /// construction is still running and can be produced meanwhile.
        /// </summary>
        static bool CanGoOn(SceneId sceneId, CorvaneRequestContext context) =>
            InstanceReadonly.slots[sceneId] is PlayerCitySlotBuilding { IsLockedByDependence: false, CanUpgrade: true, LevelData: { } next } building
            && building.GetRequirement().Satisfied()
            && (building.BuildInProgress ? context.Enough(next.finishCost, priority: 0) && building.stepTime.Passed : context.Enough(next.cost, priority: 0));
    }

    public sealed class StartBuildDecor : BotRequest<PlayerCity.StartBuildDecor>
    {
        protected override PlayerCity.StartBuildDecor? Setup(CorvaneRequestContext context)
        {
            // Decorations already under construction are excluded, so the cost isn't asked for
            // twice.
            foreach (var (sceneId, slot) in InstanceReadonly.slots)
                if (slot is PlayerCitySlotDecoration { Unlocked: true, isBuilt: false, BuildInProgress: false, data: { } data }
                    && context.Enough(data.cost, priority: 0))
                    return new() { sceneId = sceneId };
            return null;
        }
    }

    public sealed class CompleteBuildDecor : BotRequest<PlayerCity.CompleteBuildDecor>
    {
        protected override PlayerCity.CompleteBuildDecor? Setup(CorvaneRequestContext context)
        {
            // No cost is checked here, because only the start has one.
            foreach (var (sceneId, slot) in InstanceReadonly.slots)
                if (slot is PlayerCitySlotDecoration { BuildInProgress: true, stepTime.Passed: true })
                    return new() { sceneId = sceneId };
            return null;
        }
    }

    public sealed class UnlockDistrict : BotRequest<PlayerCity.UnlockDistrict>
    {
        protected override PlayerCity.UnlockDistrict? Setup(CorvaneRequestContext context)
        {
            int next = InstanceReadonly.lastDistrict + 1;
            // Only the district right after the last unlocked one is considered. The cost is
            // compared with the inventory directly, bypassing context.Enough and its record of
            // missing goods.
            return CityData.Instance.districts.At(next).ToVariant() is { } district && district.GetRequirement().Satisfied()
                && context.shared.inventory.Enough(district.cost) ? new() { districtIndex = next } : null;
        }
    }
}
