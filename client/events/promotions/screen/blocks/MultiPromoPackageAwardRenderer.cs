using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The contents of a package: a container with items sticking out of it, and their amounts below.</summary>
public sealed class MultiPromoPackageAwardRenderer : MultiPromoRenderer
{
    /// <summary>The vertical position of the amounts. It doesn't depend on the container's size, because the package's name is between them.</summary>
    const float CountsY = -90;

    readonly float _size;
    readonly int _heap;
    readonly Panel _things = new(), _counts = new() { With = [new Row { Gap = 14, Align = new(.5f), FitsWidth = true }] };

    /// <param name="holder">The picture of the container, such as a crate.</param>
    /// <param name="size">The width and height of the container, in UI units.</param>
    /// <param name="heap">The number of items that stick out of the container. At least 2.</param>
    public MultiPromoPackageAwardRenderer(int packageIndex, string holder, float size, int heap) : base(packageIndex)
    {
        _size = size;
        _heap = heap;
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), size * .5f).Drawn().Sized(size, size).On(Anchor.Center, y: size * .46f),
            _things,
            Icons.Image(holder, size).On(Anchor.Center, y: size * .4f),
            _counts.Sized(0, 56).On(Anchor.Center, y: CountsY)
        ];
    }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        _things.Object.DestroyChildren();
        // Repeats the awards until the container is full.
        for (int i = 0; i < _heap && package.awards.Length > 0; i++)
            _things.Add(CreateThing(package.awards[i % package.awards.Length].GetIcon(), i));
        _counts.Refill(package.awards.Select(award => new Pill(54, new Amount(award.GetIcon(), $"{award.amount:N0}", 34)) { Color = Palette.Butter }));
    }

    /// <summary>Creates an item that sticks out of the container. The sizes and distances are shares of the container's size.</summary>
    Image CreateThing(string icon, int index)
    {
        float thingSize = _heap > 4 ? .34f : .4f;
        // Two items are closer together than the ends of a longer row.
        float spread = _heap == 2 ? .55f : 1;
        // The item's position in the container, from -1 on the left to 1 on the right.
        float at = (index / (_heap - 1f) * 2 - 1) * spread;
        // Every other item is a bit higher. The row is lower towards the ends.
        float height = .73f + index % 2 * .04f - MathF.Abs(at) * .05f;
        var thing = Icons.Image(icon, _size * thingSize).On(Anchor.Center, at * .29f * _size, height * _size);
        // The items lean outwards.
        thing.Object.Angles = new(0, 0, -at * 12);
        return thing;
    }
}
