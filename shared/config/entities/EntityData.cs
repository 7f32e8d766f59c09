namespace Corvane;

/// <summary>An object that can stand on a map, with its model and its size.</summary>
public abstract class EntityData : GameItem
{
    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    /// <summary>The size of the footprint along the x axis, in map cells.</summary>
    public float sizeX = 1;

    /// <summary>The size of the footprint along the y axis, in map cells.</summary>
    public float sizeY = 1;

    public float height;

    public (float X, float Y) Size => (sizeX, sizeY);
    public (int X, int Y) SizeInt => ((int)sizeX, (int)sizeY);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        if (view.IsNull())
            result.NoAsset(nameof(view));
    }
}
