namespace Corvane.Story;

/// <summary>Sparks around a tree. They appear first at its foot, then between its branches, then above it.</summary>
/// <remarks>The scenario <c>labEnd</c>, the last one of the tale <c>labStory</c>, adds them to the town. It finds them by the name of the template.</remarks>
[Template("questionSparks")]
public sealed class QuestionSparks : Component
{
    /// <summary>The shader value with the brightness of the sparks: from 0, at which they are invisible, to 1.</summary>
    const string Fade = "_Fade";

    static readonly Color Warm = Color.Hex(0xFFD66B), Pale = Color.Hex(0xFFF6D8);

    static readonly Material Light = new(new Shader("Sparks", $$"""
        #pragma blend add
        #pragma cull off

        uniform sampler2D _MainTex;
        uniform float {{Fade}};

        vec4 Paint(Point p)
        {
            return p.color * texture(_MainTex, p.uv0.xy) * {{Fade}};
        }
        """)) { Name = "Sparks" };

    public QuestionSparks()
    {
        Particles[] rings = [Ring(height: .2f, width: 2.8f, perSecond: 30), Ring(1.2f, 2.4f, 34), Ring(2.1f, 1.5f, 26)];
        // Fades in the rings one after another, from the lowest to the highest. The delay is in seconds.
        var groups = rings.Select((ring, index) => new LabStorySpecialAnimation.LabAnimatedObjects([ring.Object], Fade, delay: index * .9f, speed: 1));
        With = [new LabStorySpecialAnimation { labObjects = [.. groups] }];
        Children = [.. rings.Select(ring => ring.Object)];
    }

    /// <summary>Creates the sparks at one height of the tree.</summary>
    /// <param name="height">The height above the ground, in world units.</param>
    /// <param name="width">The width of the area in which sparks appear, in world units.</param>
    static Particles Ring(float height, float width, float perSecond) => new()
    {
        Material = Light,
        CastsShadow = false,
        Look = new()
        {
            Sprite = App.Assets.Get<Sprite>("fx-glow"),
            Area = new(width, .5f, width),
            PerSecond = perSecond,
            Life = (1.2f, 2.4f),
            Speed = (.2f, .7f),
            Spread = 50,
            Size = (.07f, .2f),
            SizeOverLife = new((0, .4f), (.2f, 1), (.5f, .7f), (.7f, 1.1f), (1, .3f)),
            Colors = new Gradient((0, Warm.Fade(0)), (.2f, Pale), (.7f, Warm), (1, Warm.Fade(0))),
        },
        Object = { Position = new(0, height, 0) },
    };
}
