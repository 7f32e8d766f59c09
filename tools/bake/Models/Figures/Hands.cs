/*
 * Models one hand from a palm, three fingers and a thumb, placed at the current position of the
 * kit. The grip is evaluated twice, once per finger and once for the thumb, so a new grip has to
 * suit both switches. The fingers begin inside the ball of the palm, which hides their lower ends.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds hands with three fingers and a thumb. The fingers point to +y, and the palm faces +z.</summary>
static class Hands
{
    /// <summary>Builds a hand.</summary>
    /// <param name="grip">The shape of the hand, such as a fist.</param>
    /// <param name="thumb">The side of the thumb along x, -1 or 1.</param>
    public static void Hand(Kit kit, Paint skin, Grip grip, int thumb)
    {
        using (kit.At(0, .062f, 0)) kit.Ball(.078f, .082f, .046f, skin, 3, smooth: true);
        for (int i = -1; i <= 1; i++)
        {
            // The index finger is the one next to the thumb, so one loop serves both hands: with
            // thumb = 1 it is the finger at i = 1.
            bool isIndex = i == thumb;
            float reach = i == 0 ? .016f : 0;
            switch (grip)
            {
                // An open hand passes this condition with all its fingers, a pointing hand only
                // with the index finger. Its other two fingers go on to the default case and are
                // curled as in a fist.
                case Grip.Open or Grip.Point when grip == Grip.Open || isIndex:
                    float spread = grip == Grip.Open ? .034f : 0;
                    kit.Tube([
                        (new(i * .046f, .1f, 0), .034f),
                        (new(i * (.05f + spread * .5f), .17f + reach, .004f), .033f),
                        (new(i * (.05f + spread), .218f + reach, .014f), .028f)
                    ], skin, facets: 14);
                    break;
                case Grip.Flat:
                    kit.Tube([(new(i * .045f, .1f, 0), .034f), (new(i * .044f, .17f + reach, .004f), .033f), (new(i * .042f, .215f + reach, .012f), .028f)],
                        skin, facets: 14);
                    break;
                case Grip.Relaxed:
                    kit.Tube([(new(i * .045f, .1f, 0), .034f), (new(i * .047f, .16f + reach, .014f), .033f), (new(i * .045f, .188f + reach, .048f), .028f)],
                        skin, facets: 14);
                    break;
                default:
                    // The finger rises to .148, bends forward to z = .078 and comes back down
                    // towards the palm.
                    kit.Tube([
                        (new(i * .046f, .1f, -.008f), .034f),
                        (new(i * .048f, .148f, .026f), .036f),
                        (new(i * .048f, .128f, .078f), .034f),
                        (new(i * .045f, .085f, .07f), .03f)
                    ], skin, facets: 14);
                    break;
            }
        }
        // In the last case the tip of the thumb lies at z = .112, in front of the curled fingers.
        // The cast there gives the whole switch its type, because collection expressions have none
        // of their own.
        kit.Tube(grip switch
        {
            Grip.Open => [(new(thumb * .045f, .025f, .008f), .036f), (new(thumb * .1f, .07f, .016f), .034f), (new(thumb * .135f, .115f, .018f), .028f)],
            Grip.Relaxed or Grip.Flat =>
            [
                (new(thumb * .05f, .025f, .01f), .036f),
                (new(thumb * .084f, .075f, .03f), .033f),
                (new(thumb * .084f, .12f, .045f), .028f)
            ],
            Grip.Thumb => [(new(thumb * .04f, .05f, .02f), .036f), (new(thumb * .1f, .085f, .03f), .034f), (new(thumb * .165f, .09f, .03f), .03f)],
            _ => (ReadOnlySpan<(Vector3, float)>)[
                (new(thumb * .055f, .03f, .02f), .036f),
                (new(thumb * .074f, .08f, .07f), .034f),
                (new(thumb * .03f, .112f, .112f), .03f)
            ],
        }, skin, facets: 14);
    }
}
