namespace Corvane.Story;

/// <summary>Sparks around a tree in one of the tales. They appear first at its foot, then between its branches, then above it.</summary>
[Template("questionSparks")]
public sealed class QuestionSparks : Component
{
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
        Particles[] rings = [Ring(.2f, 2.8f, 30), Ring(1.2f, 2.4f, 34), Ring(2.1f, 1.5f, 26)];
        With =
        [
            new LabStorySpecialAnimation
            {
                labObjects = [.. rings.Select((ring, index) => new LabStorySpecialAnimation.LabAnimatedObjects([ring.Object], Fade, index * .9f, 1))]
            }
        ];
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
