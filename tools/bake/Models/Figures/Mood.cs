namespace Corvane.Bake.Models;

enum Eyes { Open, Merry, Winking, Calm, Wide }

enum Mouth { Smile, Laugh, Grin, Smirk, Talk }

/// <summary>The expression of a face.</summary>
/// <param name="Brows">How far the eyebrows are raised, from 0 to 1.</param>
/// <param name="Frown">The slope of the eyebrows. With a positive value they fall towards the nose, with a negative one they rise.</param>
readonly record struct Mood(Eyes Eyes, Mouth Mouth, float Brows = 0, float Frown = 0)
{
    public static readonly Mood
        Friendly = new(Eyes.Open, Mouth.Smile, .1f),
        Glad = new(Eyes.Open, Mouth.Laugh, .5f),
        Warm = new(Eyes.Merry, Mouth.Smile, .35f, -.25f),
        Merry = new(Eyes.Merry, Mouth.Laugh, .5f),
        Playful = new(Eyes.Winking, Mouth.Laugh, .4f),
        Dry = new(Eyes.Calm, Mouth.Smirk, .1f, .35f),
        Dreamy = new(Eyes.Calm, Mouth.Smile, .55f, -.5f),
        Bold = new(Eyes.Open, Mouth.Grin, .1f, .55f),
        Amazed = new(Eyes.Wide, Mouth.Laugh, 1, -.2f),
        Talking = new(Eyes.Open, Mouth.Talk, .45f);
}
