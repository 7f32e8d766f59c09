using Corvane.Gui;
using Corvane.Gui.World;

namespace Corvane.World;

/// <summary>Holds the UI above an entity, such as signs and tooltips. Its size on the screen changes only a little with the zoom.</summary>
public sealed class WorldUIHolder(EntityBehaviour entity)
{
    readonly List<WorldUIAnchor> _anchors = [];
    bool _active = true, _enabled;

    /// <summary>The position of the UI relative to the entity, in world units. Usually the top of the entity's model.</summary>
    public Vector3 CenterOffset { get; set; }

    internal EntityBehaviour Entity => entity;

    /// <summary>Creates the canvas for the UI of all entities. It is above the world and below all screens.</summary>
    public static Canvas CreateCanvas()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.WorldUI;
        canvas.Object.Name = "WorldUI";
        canvas.Object.Add(new SignDragForwarder());
        canvas.Object.Add(new SignLayout());
        return canvas;
    }

    /// <summary>Adds UI at a height above <see cref="CenterOffset"/>. It stays until it is destroyed, or the entity is.</summary>
    /// <remarks><paramref name="inSight"/> is the part that the player must be able to read. It stays inside the window if the entity is at the edge.</remarks>
    public T AddUI<T>(T content, float height, UIComponent? inSight = null) where T : UIComponent
    {
        _anchors.RemoveAll(anchor => anchor.IsDestroyed);
        var tooltip = content as EntityTooltipBase;
        WorldUIAnchor added = tooltip == null
            ? new WorldSignAnchor(this, height, content, inSight)
            : new WorldTooltipAnchor(this, height, tooltip, inSight);
        added.IsWanted = _active && _enabled;
        tooltip?.OnShow += OrderTooltips;
        _anchors.Add(added);
        // While the player leaves a scene, its entities still exist, but there is no current scene.
        var canvas = (entity.Scene ?? WorldController.Instance!.CurrentScene!).UI.Object;
        // In the frame in which a scene is unloaded, its entities still react to changes. What they add then is never visible.
        if (canvas.IsDestroyed)
            return content;
        canvas.AddChild(added);
        canvas.Get<SignLayout>()?.Add(added);
        added.LateUpdate();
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
    public T? GetEntityTooltip<T>() where T : UIComponent =>
        _anchors.Select(anchor => anchor.Alive()?.Content.Alive()).OfType<T>().FirstOrDefault();

    /// <summary>Returns a part of the UI above the entity, or null. The path consists of object names, separated by slashes.</summary>
    public SceneObject? Find(string path) => _anchors.Select(anchor => anchor.Alive()?.Object.Find(path)).FirstOrDefault(found => found != null);

    /// <summary>The objects of all UI that is currently visible above the entity.</summary>
    public IEnumerable<SceneObject> Signs => from anchor in _anchors where anchor.Alive() is { Object.IsLive: true } select anchor.Object;

    /// <summary>Returns whether an object belongs to the UI above the entity.</summary>
    public bool Contains(SceneObject thing) => _anchors.Exists(anchor => !anchor.IsDestroyed && thing.IsBelow(anchor));

    /// <summary>Shows or hides all UI above the entity, including UI that is added later.</summary>
    public void SetActive(bool value) => Show(value, _enabled);

    /// <summary>Shows the UI when the entity enters a scene. <see cref="Disable"/> hides it when the entity leaves.</summary>
    public void Enable() => Show(_active, enabled: true);

    public void Disable() => Show(_active, enabled: false);

    /// <summary>Shows the UI if both values are true.</summary>
    void Show(bool active, bool enabled)
    {
        _active = active;
        _enabled = enabled;
        foreach (var anchor in _anchors)
            if (!anchor.IsDestroyed)
                anchor.IsWanted = active && enabled;
    }

    /// <summary>Sorts the tooltips so that the one with the lowest <see cref="EntityTooltipBase.ReverseSiblingIndex"/> is in front.</summary>
    void OrderTooltips()
    {
        foreach (var anchor in _anchors.OfType<WorldTooltipAnchor>().Where(anchor => !anchor.IsDestroyed && anchor.Tooltip.ReverseSiblingIndex >= 0)
            .OrderByDescending(anchor => anchor.Tooltip.ReverseSiblingIndex))
            anchor.Object.SiblingIndex = -1;
    }
}
