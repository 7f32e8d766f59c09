using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The contents of a package: a container with items sticking out of it, and the amounts of all awards below.</summary>
public sealed class MultiPromoPackageAwardRenderer : MultiPromoRenderer
{
    /// <summary>The vertical positions of the container and of the plate behind it, relative to the container's size.</summary>
    const float ContainerY = .4f, PlateY = .46f;

    /// <summary>The vertical position of the amounts. It doesn't depend on the container's size, because the package's name is between them.</summary>
    const float CountsY = -90;

    readonly Image[] _items;
    readonly Panel _counts = new() { With = [new Row { Gap = 14, Align = new(.5f), FitsWidth = true }] };

    /// <param name="container">The picture of the container, such as a crate.</param>
    /// <param name="size">The width and height of the container, in UI units.</param>
    /// <param name="itemCount">The number of items that stick out of the container. At least 2.</param>
    public MultiPromoPackageAwardRenderer(int packageIndex, string container, float size, int itemCount) : base(packageIndex)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(itemCount, 2);
        _items = [.. Enumerable.Range(0, itemCount).Select(i => CreateItem(i, itemCount, size))];
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), size / 2).Drawn().Sized(size, size).On(Anchor.Center, y: size * PlateY),
            // The container covers the lower parts of the items.
            .. _items,
            Icons.Image(container, size).On(Anchor.Center, y: size * ContainerY),
            _counts.Sized(0, 56).On(Anchor.Center, y: CountsY)
        ];
    }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        var awards = package.awards;
        // If there are more items than awards, the awards are repeated.
        for (int i = 0; i < _items.Length; i++)
            _items[i].Show(awards.Length > 0 ? App.Assets.Get<Sprite>(awards[i % awards.Length].GetIcon()) : null);
        _counts.Refill(awards.Select(award => new Pill(54, new Amount(award.GetIcon(), $"{award.amount:N0}", 34)) { Color = Palette.Butter }));
    }

    /// <summary>Creates one of the items, which stand in a row along the upper edge of the container.</summary>
    static Image CreateItem(int index, int count, float containerSize)
    {
        // These lengths are relative to the container's size.
        const float halfRow = .29f, rowY = .73f, raise = .04f, endDrop = .05f;
        float size = count > 4 ? .34f : .4f;
        // The item's place in the row, from -1 at the left end to 1 at the right end. Two items alone stand closer together.
        float place = (index / (count - 1f) * 2 - 1) * (count == 2 ? .55f : 1);
        // Every other item is a bit higher. The row is lower towards its ends, where the items lean outwards.
        float y = rowY + index % 2 * raise - MathF.Abs(place) * endDrop;
        var item = Icons.Image(sprite: null, size * containerSize).On(Anchor.Center, place * halfRow * containerSize, y * containerSize);
        item.Object.Angles = new(0, 0, -place * 12);
        return item;
    }
}
