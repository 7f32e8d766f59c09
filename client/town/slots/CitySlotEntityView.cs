using Corvane.World;

namespace Corvane.Town;

/// <summary>What stands on a lot of the town. Some of its parts may have looks of their own.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>What is only seen while the lot belongs to a scene.</summary>
    readonly List<SceneObject> _parts = [];

    public SkinGroupView[] skinViews { get; } = model.AllBelow<SkinGroupView>(inactive: true).ToArray();

    /// <summary>What only moves then.</summary>
    ComponentQuery<ClipPlayer> animatorsForDisable => Model.AllBelow<ClipPlayer>(inactive: true);

    public override void UpdateState()
    {
        base.UpdateState();
        bool isAlive = Object.GetAbove<CitySlotBehaviour>() is { Spawned: true };
        foreach (var part in _parts)
            part.Active = isAlive;
        foreach (var animator in animatorsForDisable)
            animator.Enabled = isAlive;
    }

    protected override void OnCreate()
    {
        Heat().Forget();
        Settle().Forget();
    }

    /// <summary>Somebody lives there. Houses in pictures and behind scaffolding don't smoke: only those on their lots have this view.</summary>
    async Task Heat()
    {
        if (FindPart("chimney") is not { } chimney || await App.Assets.BuildAsync("chimneySmoke", chimney) is not { } smoke)
            return;
        PrepareAnimations(smoke);
        _parts.Add(smoke);
        UpdateState();
    }

    /// <summary>A gull sits on one of its perches, and on another one when the player comes back.</summary>
    async Task Settle()
    {
        const float Size = .75f, Around = 3;
        var places = new List<SceneObject>();
        while (FindPart($"perch{places.Count + 1}") is { } perch)
        {
            if (await App.Assets.BuildAsync("perchedGull", perch) is not { } gull)
                return;
            (gull.Scale, gull.Angles) = (new(Size), new(0, 50 - 60 * places.Count, 0));
            PrepareAnimations(gull);
            gull.Add(new PlayRandomAnimationComponent { animationController = gull.GetBelow<FBXAnimationController>()!, defaultAnimation = "idle", randomAnimations = ["eat", "flap"], delay = new(4, 9) });
            places.Add(gull);
        }
        if (places.Count == 0)
            return;
        Object.Add(new ScreenOffObjectsSwitcher([.. places.Select(gull => new ScreenOffObjectsActive.ScreenOffObjectActiveSetting(gull, 1))]) { cullingSize = Around });
        UpdateState();
    }
}
