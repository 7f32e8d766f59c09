using Corvane.World;

namespace Corvane.Town;

/// <summary>What stands on a lot of the town. Some of its parts may have looks of their own.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    public SkinGroupView[] skinViews { get; } = model.AllBelow<SkinGroupView>(inactive: true).ToArray();

    protected override void OnCreate() => Heat().Forget();

    /// <summary>Somebody lives there. Houses in pictures and behind scaffolding don't smoke: only those on their lots have this view.</summary>
    async Task Heat()
    {
        if (FindPart("chimney") is { } chimney && await App.Assets.BuildAsync("chimneySmoke", chimney) is { } smoke)
            BringToLife(smoke);
    }
}
