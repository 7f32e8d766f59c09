using Corvane.World;

namespace Corvane.Town;

/// <summary>The model on a lot in the town. Adds smoke to its chimney and gulls to its roof. Parts of the model can have their own skins.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>Effects that were added to the model, such as smoke. They are only visible while the lot is part of a scene.</summary>
    readonly List<SceneObject> _parts = [];

    public SkinGroupView[] skinViews { get; } = model.AllBelow<SkinGroupView>(inactive: true).ToArray();

    /// <summary>The animations of the model. They play only while the lot is part of a scene.</summary>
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
        AddSmoke().Forget();
        AddGulls().Forget();
    }

    /// <summary>Adds smoke to the chimney. Buildings in pictures and inside scaffolding have no smoke, because they don't use this class.</summary>
    async Task AddSmoke()
    {
        if (FindPart("chimney") is not { } chimney || await App.Assets.BuildAsync("chimneySmoke", chimney) is not { } smoke)
            return;
        PrepareModel(smoke);
        _parts.Add(smoke);
        UpdateState();
    }

    /// <summary>Adds a gull to each perch of the model. Only one gull is visible. It is chosen at random each time the building comes into view.</summary>
    async Task AddGulls()
    {
        const float Size = .75f, Around = 3;
        var gulls = new List<SceneObject>();
        while (FindPart($"perch{gulls.Count + 1}") is { } perch)
        {
            if (await App.Assets.BuildAsync("perchedGull", perch) is not { } gull)
                return;
            (gull.Scale, gull.Angles) = (new(Size), new(0, 50 - 60 * gulls.Count, 0));
            PrepareModel(gull);
            gull.Add(new PlayRandomAnimationComponent
            {
                animationController = gull.GetBelow<FBXAnimationController>()!,
                defaultAnimation = "idle",
                randomAnimations = ["eat", "flap"],
                delay = new(4, 9)
            });
            gulls.Add(gull);
        }
        if (gulls.Count == 0)
            return;
        Object.Add(new ScreenOffObjectsSwitcher([.. gulls.Select(gull => new ScreenOffObjectsActive.ScreenOffObjectActiveSetting(gull, 1))])
        {
            cullingSize = Around
        });
        UpdateState();
    }
}
