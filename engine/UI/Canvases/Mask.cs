namespace Engine;

/// <summary>Shows the descendants of its object only inside the shape of the object's graphic. Without a graphic, the rectangle is the shape.</summary>
public sealed class Mask : UIComponent, IMask
{
    /// <summary>The width of the edge along which the content fades out, in UI units. Only for masks without a graphic.</summary>
    public float Softness
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (HasObject)
                Rect.Changed(Dirty.Mesh);
        }
    }

    bool IMask.HasShape => true;
}
