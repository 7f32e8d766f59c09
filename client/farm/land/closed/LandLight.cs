using Corvane.World;

namespace Corvane.Farm;

/// <summary>Rays of sunlight on land that the player can buy.</summary>
[Template("landLight")]
public sealed class LandLight : Component
{
    /// <summary>The height of the rays, and the radius of the area in which they fall, in world units.</summary>
    const float Height = 5.2f, Reach = 4;

    static readonly Color Sunny = Color.Hex(0xFFEFA6);

    /// <summary>The rotation of the rays. They face the camera and lean towards the sun.</summary>
    static readonly Quaternion Upright = Rotation.Look(-FieldSpace.Near) * Rotation.FromDegrees(0, 0, 20);

    // A ray becomes wider towards the ground and has soft edges. It is invisible in the evening.
    static readonly Shader Ray = new("Ray of light", """
        #pragma blend alpha
        #pragma cull off
        uniform float _Evening;

        vec4 Paint(Point p)
        {
            float across = max(1.0 - abs(p.uv0.x * 2.0 - 1.0) / mix(1.0, 0.5, p.uv0.y), 0.0);
            float along = smoothstep(0.0, 0.25, p.uv0.y) * (1.0 - smoothstep(0.3, 1.0, p.uv0.y));
            float light = smoothstep(0.0, 1.0, across) * along * (1.0 - _Evening);
            return vec4(p.color.rgb, p.color.a * 0.8) * light;
        }
        """);

    static readonly Material Material = new(Ray) { Name = "Ray of light" };
    static readonly Sprite Plain = new(Bitmap.White) { PixelsPerUnit = 1 };

    public LandLight() => Children = [new ActiveWhileVisible(new GodLightLoop { lightPrefab = CreateRays, timeSpawn = new(3, 5) }, Reach)];

    static SceneObject CreateRays() => new("rays")
    {
        Children = [CreateRay(new(-1.6f, .3f), 2), CreateRay(new(-.2f, 1.2f), 1.2f), CreateRay(new(1.3f, .7f), 1.7f)],
    };

    /// <param name="position">The offset from the centre of the rays, on the ground: x to the right, y towards the camera.</param>
    static SceneObject CreateRay(Vector2 position, float width)
    {
        var ray = new SpriteRenderer { Sprite = Plain, Color = Sunny.Fade(0), Material = Material, CastsShadow = false, SortingOrder = 2 };
        ray.Object.Position = FieldSpace.Right * position.X + FieldSpace.Near * position.Y + Vector3.Transform(new(0, Height / 2, 0), Upright);
        ray.Object.Rotation = Upright;
        ray.Object.Scale = new(width, Height, 1);
        return ray.Object;
    }
}
