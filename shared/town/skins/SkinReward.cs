namespace Corvane.Modules;

/// <summary>The presents that some skins of the city give for a while.</summary>
public sealed partial class SkinReward : Module<SkinReward>
{
    public PlayerSkinRewardCollection skinRewards { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => skinRewards ??= new();

    public override void NotifyChanges()
    {
        skinRewards.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>A skin was put on a slot.</summary>
    public void AddSkin(CitySlotSkinData? skin, SceneId sceneId)
    {
        if (!PlayerSkinReward.CheckSkin(skin))
            return;
        if (!skinRewards.ContainsKey(sceneId))
            skinRewards[sceneId] = new();
        skinRewards[sceneId, readOnly: false]!.AddSkin(skin);
    }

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
