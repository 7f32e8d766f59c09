namespace Engine;

/// <summary>Shows the branch below only inside this graphic's shape, or inside the plain rectangle when there is none.</summary>
public sealed class Mask : UIComponent, IMask
{
    /// <summary>Width of the edge over which a plain rectangle fades out.</summary>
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
