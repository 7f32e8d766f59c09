using Corvane.Town;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Shows an object of a tale while developers edit the town's scene.</summary>
public sealed class TaleEntityPreview : EntityPreview<TaleEntityData>
{
    public override bool IsValid => source.owner is { enabled: true } tale && tale[source.fileId] == source;

    public override Vector3 Position => FieldSpace.ToWorldWithHeight(source.position);

    public override AssetReferenceGameObject ViewRef => source.view;
}

/// <summary>Shows the objects of all tales while developers edit the town's scene.</summary>
public sealed class TaleEntityPreviewDrawer : EntityPreviewDrawer<TaleEntityData, TaleEntityPreview>
{
    protected override void DrawPreviews()
    {
        foreach (var thing in TaleData.AllEnabled.SelectMany(tale => tale.Entities))
            (GetPreview(thing) ?? AddNewPreview(thing)).UpdateView(force: false);
    }
}
