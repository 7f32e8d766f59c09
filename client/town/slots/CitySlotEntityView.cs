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

    protected override void OnCreate() => Heat().Forget();

    /// <summary>Somebody lives there. Houses in pictures and behind scaffolding don't smoke: only those on their lots have this view.</summary>
    async Task Heat()
    {
        if (FindPart("chimney") is not { } chimney || await App.Assets.BuildAsync("chimneySmoke", chimney) is not { } smoke)
            return;
        BringToLife(smoke);
        _parts.Add(smoke);
        UpdateState();
    }
}
