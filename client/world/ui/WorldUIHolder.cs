using Corvane.Kit;

namespace Corvane;

/// <summary>UI that stands over a point of the world. It keeps its sharpness, and grows a little when the camera comes near.</summary>
public sealed class WorldUIHolder : UIComponent, ILateUpdate
{
    /// <summary>The counters lie there. In units of the canvas, as the margin at the other edges.</summary>
    const float Top = 112, Margin = 16;

    readonly Component _owner;
    readonly float _height;
    readonly UIComponent? _inSight;

    WorldUIHolder(Component owner, float height, UIComponent? inSight)
    {
        (_owner, _height, _inSight) = (owner, height, inSight);
        Rect.Size = default;
    }

    /// <summary>Lies over the world and below all screens.</summary>
    public static Canvas CreateCanvas()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = -1;
        canvas.Object.Name = "WorldUI";
        return canvas;
    }

    /// <param name="owner">What it stands over. It goes with it.</param>
    /// <param name="height">In units of the world, above the owner's place.</param>
    /// <param name="content">Its pivot comes to stand there.</param>
    /// <param name="inSight">The part that the player has to read or press: at the edge of the window it moves inwards.</param>
    public static WorldUIHolder Add(Component owner, float height, UIComponent content, UIComponent? inSight = null)
    {
        var holder = new WorldUIHolder(owner, height, inSight);
        content.Rect.Anchor = Anchor.Center with { Pivot = content.Rect.Pivot };
        holder.Object.AddChild(content);
        WorldController.Instance!.CurrentScene!.UI.Object.AddChild(holder);
        holder.LateUpdate();
        return holder;
    }

    public void LateUpdate()
    {
        if (WorldController.Instance is not { } world)
            return;
        if (_owner.IsDestroyed)
        {
            Object.Destroy();
            return;
        }
        var point = world.WorldToScreenPos(_owner.Object.WorldPosition + new Vector3(0, _height, 0));
        if (Rect.Object.Parent!.Rect.FromScreen(point, out var place))
            Rect.Position = place;
        Object.Scale = new(Zoom(world));
        if (_inSight.Alive() is { } part)
            Rect.Position += WayIntoSight(part.Rect.In(Object.Parent!.Rect), Object.Parent.Rect.Local);
    }

    /// <summary>The size of UI in the world, as the camera sees it now.</summary>
    internal static float Zoom(WorldController world) => Math.Clamp(5.5f / world.CameraController.Size, .65f, 1.2f);

    static Vector2 WayIntoSight(RectF part, RectF canvas)
    {
        var (least, most) = (canvas.Min + new Vector2(Margin) - part.Min, canvas.Max - new Vector2(Margin, Top) - part.Max);
        return Vector2.Min(Vector2.Max(default, least), most);
    }
}
