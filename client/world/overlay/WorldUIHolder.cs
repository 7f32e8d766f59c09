using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.World;

/// <summary>The UI that stands over an entity: signs, tooltips. It keeps its sharpness, and grows a little when the camera comes near.</summary>
public sealed class WorldUIHolder(EntityBehaviour entity)
{
    readonly List<WorldUIPlace> _places = [];
    bool _active = true, _enabled;

    /// <summary>From the entity's place to where everything here stands, in the world. It may change with the entity's look.</summary>
    public Vector3 CenterOffset { get; set; }

    internal EntityBehaviour Entity => entity;

    /// <summary>Lies over the world and below all screens.</summary>
    public static Canvas CreateCanvas()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.WorldUI;
        canvas.Object.Name = "WorldUI";
        canvas.Object.Add(new DragsOfTheWorld());
        canvas.Object.Add(new SignRoom());
        return canvas;
    }

    /// <summary>It stays until it is destroyed, or the entity is.</summary>
    /// <param name="content">Its pivot comes to stand there.</param>
    /// <param name="height">In units of the world, above the entity's place.</param>
    /// <param name="inSight">The part that the player has to read or press: at the edge of the window it moves inwards.</param>
    public T AddUI<T>(T content, float height, UIComponent? inSight = null) where T : UIComponent
    {
        _places.RemoveAll(place => place.IsDestroyed);
        var tooltip = content as EntityTooltipBase;
        var added = tooltip == null ? new WorldUIPlace(this, height, content, inSight) : new WorldTooltipPlace(this, height, tooltip, inSight);
        added.IsWanted = _active && _enabled;
        tooltip?.OnShow += OrderTooltips;
        _places.Add(added);
        // Between two places there is no current one, though this one still stands.
        var canvas = (entity.Scene ?? WorldController.Instance!.CurrentScene!).UI.Object;
        canvas.AddChild(added);
        canvas.Get<SignRoom>()?.Add(added);
        added.LateUpdate();
        return content;
    }

    /// <summary>A panel that code fills part by part. It takes the size of what is in it.</summary>
    /// <inheritdoc cref="AddUI"/>
    public ProtoGui AddProtoGui(float height)
    {
        var panel = new Panel { With = [new Column { FitsWidth = true, FitsHeight = true }], Object = { Name = "WorldProtoGui" }, Rect = { Pivot = new(.5f, 0) } };
        return new(AddUI(panel, height).Rect);
    }

    /// <summary>The first of its kind that stands there.</summary>
    public T? GetEntityTooltip<T>() where T : UIComponent
    {
        foreach (var place in _places)
            if (place.Alive()?.Content.Alive() is T found)
                return found;
        return null;
    }

    /// <summary>A part of what stands there, by the names of the objects down to it.</summary>
    public SceneObject? Find(string path)
    {
        foreach (var place in _places)
            if (place.Alive()?.Object.Find(path) is { } found)
                return found;
        return null;
    }

    /// <summary>All that stands there now.</summary>
    public IEnumerable<SceneObject> Signs => from place in _places where place.Alive() is { Object.IsLive: true } select place.Object;

    /// <summary>It belongs to what stands there.</summary>
    public bool Contains(SceneObject thing)
    {
        foreach (var place in _places)
            if (!place.IsDestroyed && thing.IsBelow(place))
                return true;
        return false;
    }

    /// <summary>Hides it all, and what is added meanwhile.</summary>
    public void SetActive(bool value)
    {
        _active = value;
        ShowPlaces();
    }

    /// <summary>The entity belongs to a scene.</summary>
    public void Enable()
    {
        _enabled = true;
        ShowPlaces();
    }

    public void Disable()
    {
        _enabled = false;
        ShowPlaces();
    }

    void ShowPlaces()
    {
        foreach (var place in _places)
            if (!place.IsDestroyed)
                place.IsWanted = _active && _enabled;
    }

    /// <summary>Each comes to lie before those that want to lie behind it.</summary>
    void OrderTooltips()
    {
        foreach (var place in _places.OfType<WorldTooltipPlace>().Where(place => !place.IsDestroyed && place.Tooltip.ReverseSiblingIndex >= 0)
            .OrderByDescending(place => place.Tooltip.ReverseSiblingIndex))
            place.Object.SiblingIndex = -1;
    }
}
