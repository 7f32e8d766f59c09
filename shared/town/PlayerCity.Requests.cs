namespace Corvane.Modules;

// The requests that unlock districts, build on lots and change skins. A RewardsResponse records automatically what the player receives.
public sealed partial class PlayerCity
{
    /// <summary>Buys the next district.</summary>
    public sealed class UnlockDistrict : Request
    {
        public int districtIndex;

        protected override void Process(PlayerCity module)
        {
            if (districtIndex != module.lastDistrict + 1)
                Fail("Invalid district index");
            var district = CityData.Instance.districts.At(districtIndex).ToVariant();
            if (district == null)
                Fail("No more districts");
            SharedUtils.MustBeSatisfied(district.GetRequirement());
            var info = new TransactionInfo(TransactionSource.CityDistrictUnlock, districtIndex);
            Inventory.Instance.Spend(district.cost, info);
            module.OpenNextDistrict(info);
        }
    }

    /// <summary>Starts the upgrade of a building to its next level. If an upgrade is already running and its time is up, finishes that one.</summary>
    public sealed class UpgradeBuilding : Request<Inventory.RewardsResponse>
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity module, Inventory.RewardsResponse response)
        {
            var building = module.GetSlot<PlayerCitySlotBuilding>(sceneId);
            building.MustBeUnlocked();
            if (!building.BuildInProgress)
            {
                building.Upgrade();
                return;
            }

            // The same method now finishes the upgrade, which changes the building's population and prosperity.
            module.RemoveContribution(building);
            building.Upgrade();
            module.AddContribution(building);
            DispatchServerEvent(new UpgradeBuildingEvent(sceneId, building.level));
            // In the town week, a finished level brings the points for a start once more, in addition to those for its end.
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
        }
    }

    /// <summary>Raised when the player has finished an upgrade of a building. Not raised for buildings that players get automatically.</summary>
    public readonly record struct UpgradeBuildingEvent(SceneId sceneId, int level) : IServerEvent;

    /// <summary>Ends the time of an upgrade for diamonds. <see cref="UpgradeBuilding"/> must follow to finish it.</summary>
    public sealed class SpeedupUpgradeBuilding : SpeedupRequest
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity module)
        {
            var building = module.GetSlot<PlayerCitySlotBuilding>(sceneId);
            // The time may have run out while the request was on its way. Then the player pays nothing.
            if (building.stepTime.IsActive)
                building.SpeedupUpgrade(cash);
        }
    }

    /// <summary>Buys a decoration for its lot. If its construction takes time, <see cref="CompleteBuildDecor"/> must follow.</summary>
    public sealed class StartBuildDecor : Request<Inventory.RewardsResponse>
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity module, Inventory.RewardsResponse response)
        {
            var decoration = module.FindSlot(sceneId) as PlayerCitySlotDecoration;
            if (decoration is not { Unlocked: true })
                Fail($"Slot {(int)sceneId} is locked");
            if (decoration.isBuilt || decoration.BuildInProgress)
                Fail($"Slot {(int)sceneId} already built");
            decoration.Build();
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
        }
    }

    /// <summary>Finishes a decoration whose construction time is up.</summary>
    public sealed class CompleteBuildDecor : Request<Inventory.RewardsResponse>
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity module, Inventory.RewardsResponse response)
        {
            var decoration = module.FindSlot(sceneId) as PlayerCitySlotDecoration;
            if (decoration is not { BuildInProgress: true })
                Fail($"Slot {(int)sceneId} build is not started");
            decoration.Build();
        }
    }

    /// <summary>Ends the construction time of a decoration for diamonds.</summary>
    public sealed class SpeedupDecorRequest : SpeedupRequest
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity module)
        {
            var decoration = module.GetSlot<PlayerCitySlotDecoration>(sceneId);
            if (!decoration.isBuilt && decoration.stepTime.IsActive)
                decoration.Speedup(cash);
        }
    }

    /// <summary>Marks a decoration as seen by the player, or as not seen yet.</summary>
    public sealed class DecorUnseenRequest : Request
    {
        public SceneId sceneId;
        public bool value;

        protected override void Process(PlayerCity module)
        {
            // Accepts only existing lots. Otherwise a client could fill the profile with arbitrary ids.
            if (value && CityData.Instance.GetSlot(sceneId) == null)
                Fail($"No slot {(int)sceneId}");
            if (!value)
                module.unseenDecors.Remove(sceneId);
            else if (!module.unseenDecors.Contains(sceneId))
                module.unseenDecors.Add(sceneId);
        }
    }

    /// <summary>Applies skins to a building or decoration, or removes them.</summary>
    public sealed class SetSlotSkin : Request
    {
        public SceneId sceneId;
        public List<SkinGroup> groups = [];

        protected override void Process(PlayerCity module)
        {
            var slot = module.FindSlot(sceneId);
            if (slot is not { CanWearSkins: true })
                Fail($"Build slot {(int)sceneId} first!");
            foreach (var group in groups)
            {
                slot.SetSkin(group.skin, group.index);
                SkinReward.Instance.AddSkin(group.skin, sceneId);
            }
        }

        [SharedSerializable(SharedSerializableMode.Public)]
        public sealed class SkinGroup
        {
            public int index;

            /// <summary>The new skin. Null removes the current one.</summary>
            public CitySlotSkinData? skin;
        }
    }

    /// <summary>Returns the state of a lot, or null if the town has no such lot.</summary>
    PlayerCitySlot? FindSlot(SceneId sceneId)
    {
        bool isLot = sceneId < 0; // Only lots have negative ids. Reading other ids would fail.
        return isLot ? slots[sceneId] : null;
    }

    /// <summary>Returns the state of a lot. Fails the request if the lot doesn't exist or isn't of this type.</summary>
    T GetSlot<T>(SceneId sceneId) where T : PlayerCitySlot
    {
        var slot = FindSlot(sceneId) as T;
        if (slot == null)
            RequestBase.Fail($"No such slot {(int)sceneId}");
        return slot;
    }
}
