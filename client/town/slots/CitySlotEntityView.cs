using Corvane.World;

namespace Corvane.Town;

/// <summary>What stands on a lot of the town. Some of its parts may have looks of their own.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    public SkinGroupView[] skinViews { get; } = model.AllBelow<SkinGroupView>(inactive: true).ToArray();

    protected override void OnCreate()
    {
        if (FindPart("chimney") is { } chimney)
            Heat(chimney).Forget();
    }

    /// <summary>Somebody lives there. Houses in pictures and behind scaffolding don't smoke: only those on their lots have this view.</summary>
    async Task Heat(SceneObject chimney)
    {
        var smoke = await App.Assets.BuildAsync("chimneySmoke");
        if (IsDestroyed)
        {
            smoke.Destroy();
            return;
        }
        BringToLife(smoke);
        chimney.AddChild(smoke);
    }
}
