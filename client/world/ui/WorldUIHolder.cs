using Corvane.Kit;

namespace Corvane;

/// <summary>UI that stands over a point of the world. It keeps its sharpness, and grows a little when the camera comes near.</summary>
public sealed class WorldUIHolder : UIComponent, ILateUpdate
{
    readonly Component _owner;
    readonly float _height;

    WorldUIHolder(Component owner, float height)
    {
        (_owner, _height) = (owner, height);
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
    public static WorldUIHolder Add(Component owner, float height, UIComponent content)
    {
        var holder = new WorldUIHolder(owner, height);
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
        Object.Scale = new(Math.Clamp(5.5f / world.CameraController.Size, .65f, 1.2f));
    }
}
