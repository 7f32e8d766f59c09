using Corvane.World;

namespace Corvane.Town;

/// <summary>The model on a lot in the town. Adds smoke to its chimney and gulls to its roof. Parts of the model can have their own skins.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>Objects that are only visible while the lot is part of a scene, such as smoke. Gulls come and go by themselves.</summary>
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
        if (FindPart("chimney") is not { } chimney)
            return;
        var smoke = await App.Assets.BuildAsync("chimneySmoke", chimney);
        if (smoke == null)
            return;
        PrepareModel(smoke);
        _parts.Add(smoke);
        UpdateState();
    }

    /// <summary>Adds a gull to each perch of the model. Only one gull is visible. It is chosen at random each time the building comes into view.</summary>
    async Task AddGulls()
    {
        var gulls = new List<SceneObject>();
        while (FindPart($"perch{gulls.Count + 1}") is { } perch)
        {
            // The gulls look in different directions.
            var gull = await AddGull(perch, angle: 50 - 60 * gulls.Count);
            if (gull == null)
                return;
            gulls.Add(gull);
        }
        if (gulls.Count == 0)
            return;
        var choices = gulls.Select(gull => new ScreenOffObjectsActive.ScreenOffObjectActiveSetting(gull, randomValue: 1));
        Object.Add(new ScreenOffObjectsSwitcher([.. choices]) { cullingSize = 3 });
        UpdateState();
    }

    /// <summary>Adds a gull that sometimes eats or flaps its wings. Returns null if the building was destroyed while the gull was loading.</summary>
    static async Task<SceneObject?> AddGull(SceneObject perch, float angle)
    {
        var gull = await App.Assets.BuildAsync("perchedGull", perch);
        if (gull == null)
            return null;
        gull.Scale = new(.75f);
        gull.Angles = new(0, angle, 0);
        PrepareModel(gull);
        gull.Add(new PlayRandomAnimationComponent
        {
            animationController = gull.GetBelow<FBXAnimationController>()!,
            defaultAnimation = "idle",
            randomAnimations = ["eat", "flap"],
            delay = new(4, 9)
        });
        return gull;
    }
}
