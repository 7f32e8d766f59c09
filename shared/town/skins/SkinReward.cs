namespace Corvane.Modules;

/// <summary>The rewards that some skins in the town give for a limited time.</summary>
public sealed partial class SkinReward : Module<SkinReward>
{
    /// <summary>The rewards on each lot, by the ids of the lots.</summary>
    public PlayerSkinRewardCollection skinRewards { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => skinRewards ??= new();

    public override void NotifyChanges()
    {
        skinRewards.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Starts the rewards of a skin that was applied to a lot. Does nothing for skins without rewards.</summary>
    public void AddSkin(CitySlotSkinData? skin, SceneId sceneId)
    {
        if (!PlayerSkinReward.CheckSkin(skin))
            return;
        // Reading a missing element returns an empty one that all lots share. It mustn't change.
        if (!skinRewards.ContainsKey(sceneId))
            skinRewards[sceneId] = new();
        skinRewards[sceneId, readOnly: false]!.AddSkin(skin);
    }

    /// <summary>Gives the player the next reward of a skin. Fails if none is available. The response records the reward automatically.</summary>
    public sealed class Collect : Request<Inventory.RewardsResponse>
    {
        public SceneId sceneId;
        public CitySlotSkinData? skin;

        protected override void Process(SkinReward module, Inventory.RewardsResponse response)
        {
            if (!module.skinRewards.ContainsKey(sceneId))
                Fail($"No skin was put on {(int)sceneId}");
            module.skinRewards[sceneId, readOnly: false]!.Collect(skin);
        }
    }
}
