using Corvane.Gui;
using Corvane.Gui.World;

namespace Corvane.World;

/// <summary>Holds the UI above an entity, such as signs and tooltips. Its size on the screen changes only a little with the zoom.</summary>
public sealed class WorldUIHolder(EntityBehaviour entity)
{
    readonly List<WorldUIAnchor> _anchors = [];

    /// <summary>Whether the UI may be visible, and whether the entity is in a scene. The UI is visible if both are true.</summary>
    bool _active = true, _isInScene;

    /// <summary>The point above which <see cref="AddUI"/> adds UI, relative to the entity, in world units. Often the top of its model.</summary>
    public Vector3 CenterOffset { get; set; }

    /// <summary>The objects of all UI that is currently visible above the entity.</summary>
    public IEnumerable<SceneObject> Signs => from anchor in Anchors where anchor.Object.IsLive select anchor.Object;

    internal EntityBehaviour Entity => entity;

    /// <summary>The parents of all UI above the entity, except for UI that has been destroyed.</summary>
    IEnumerable<WorldUIAnchor> Anchors => _anchors.Where(anchor => !anchor.IsDestroyed);

    /// <summary>Creates the canvas for the UI of all entities. It is above the world and below all screens.</summary>
    public static Canvas CreateCanvas()
    {
        var canvas = KitCanvas.Create(CanvasOrder.WorldUI);
        canvas.Object.Name = "WorldUI";
        canvas.Object.Add(new SignDragForwarder());
        canvas.Object.Add(new SignLayout());
        return canvas;
    }

    /// <summary>Adds UI at a height above <see cref="CenterOffset"/>. It stays until it is destroyed, or the entity is.</summary>
    /// <remarks><paramref name="inSight"/> is the part that the player must be able to read. It stays inside the window if the entity is at the edge.</remarks>
    public T AddUI<T>(T content, float height, UIComponent? inSight = null) where T : UIComponent
    {
        var tooltip = content as EntityTooltipBase;
        tooltip?.OnShow += OrderTooltips;
        WorldUIAnchor anchor = tooltip == null
            ? new WorldSignAnchor(this, height, content, inSight)
            : new WorldTooltipAnchor(this, height, tooltip, inSight);
        anchor.IsWanted = _active && _isInScene;
        _anchors.RemoveAll(old => old.IsDestroyed);
        _anchors.Add(anchor);
        AddToCanvas(anchor);
        return content;
    }

    /// <summary>Adds an empty panel above the entity, which the caller fills. The panel is as large as its content.</summary>
    /// <inheritdoc cref="AddUI"/>
    public ProtoGui AddProtoGui(float height)
    {
        var panel = new Panel
        {
            With = [new Column { FitsWidth = true, FitsHeight = true }],
            Object = { Name = "WorldProtoGui" },
            Rect = { Pivot = new(.5f, 0) }
        };
        return new(AddUI(panel, height).Rect);
    }

    /// <summary>Returns the first UI of this type above the entity, or null.</summary>
    public T? GetEntityTooltip<T>() where T : UIComponent => Anchors.Select(anchor => anchor.Content.Alive()).OfType<T>().FirstOrDefault();

    /// <summary>Returns a part of the UI above the entity, or null. The path consists of object names, separated by slashes.</summary>
    public SceneObject? Find(string path) => Anchors.Select(anchor => anchor.Object.Find(path)).FirstOrDefault(found => found != null);

    /// <summary>Returns whether an object belongs to the UI above the entity.</summary>
    public bool Contains(SceneObject thing)
    {
        // A lambda for Any would allocate memory in each frame of some tutorials.
        foreach (var anchor in _anchors)
            if (!anchor.IsDestroyed && thing.IsBelow(anchor))
                return true;
        return false;
    }

    /// <summary>Shows or hides all UI above the entity, including UI that is added later.</summary>
    public void SetActive(bool value) => Show(value, _isInScene);

    /// <summary>Shows the UI when the entity enters a scene. <see cref="Disable"/> hides it when the entity leaves.</summary>
    public void Enable() => Show(_active, isInScene: true);
    public void Disable() => Show(_active, isInScene: false);

    void Show(bool active, bool isInScene)
    {
        _active = active;
        _isInScene = isInScene;
        foreach (var anchor in Anchors)
            anchor.IsWanted = active && isInScene;
    }

    void AddToCanvas(WorldUIAnchor anchor)
    {
        // Entities keep their scene while the player leaves it, when there is no current scene. Those that were never in a scene use the current one.
        var canvas = (entity.Scene ?? WorldController.Instance!.CurrentScene!).UI.Object;
        // If the scene has just been unloaded, its entities still react to changes in this frame, but nobody would see what they add.
        if (canvas.IsDestroyed)
            return;
        canvas.AddChild(anchor);
        canvas.Get<SignLayout>()?.Add(anchor);
        anchor.LateUpdate();
    }

    /// <summary>Sorts the tooltips so that the one with the lowest <see cref="EntityTooltipBase.ReverseSiblingIndex"/> is in front.</summary>
    void OrderTooltips()
    {
        var sorted = Anchors.OfType<WorldTooltipAnchor>().Where(anchor => anchor.Tooltip.ReverseSiblingIndex >= 0)
            .OrderByDescending(anchor => anchor.Tooltip.ReverseSiblingIndex);
        // Each one moves to the end, in front of all others. So the last one stays there.
        foreach (var anchor in sorted)
            anchor.Object.SiblingIndex = -1;
    }
}
