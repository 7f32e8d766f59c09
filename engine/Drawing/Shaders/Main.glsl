// Inserted after the source of every shader. Contains the main functions, which call Move and Paint.

#ifdef ON_CANVAS
uniform vec4 CanvasDepth;
uniform mat3 ScreenToCanvas;
uniform vec4 MaskArea;          // left, bottom, right, top
uniform vec2 MaskSoftness;      // x: the width of the soft edge in canvas units; y: 1 if the mask also has a shape, otherwise 0
uniform sampler2D MaskShape;
uniform float Opacity;
#endif

#ifdef VERTEX

layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 vertexUV0;
layout(location = 4) in vec4 vertexUV1;
layout(location = 5) in vec4 vertexUV2;
layout(location = 6) in vec4 vertexUV3;

uniform usamplerBuffer Instances;
uniform int FirstInstance;

out vec3 pointPosition;
out vec3 pointNormal;
out vec4 pointColor;
out vec4 pointUV0;
out vec4 pointUV1;
out vec4 pointUV2;
out vec4 pointUV3;
flat out vec4 pointBlink;

vec4 Unpack(uint color)
{
    return vec4(color & 255u, color >> 8 & 255u, color >> 16 & 255u, color >> 24) / 255.0;
}

void main()
{
    int at = (FirstInstance + gl_InstanceID) * 4;
    vec4 x = uintBitsToFloat(texelFetch(Instances, at));
    vec4 y = uintBitsToFloat(texelFetch(Instances, at + 1));
    vec4 z = uintBitsToFloat(texelFetch(Instances, at + 2));
    uvec4 look = texelFetch(Instances, at + 3);

    Point p;
    vec4 position = vec4(vertexPosition, 1.0);
    p.position = vec3(dot(x, position), dot(y, position), dot(z, position));

    // Unlike a plain multiplication, this is also correct for stretched and mirrored objects.
    vec3 a = vec3(x.x, y.x, z.x), b = vec3(x.y, y.y, z.y), c = vec3(x.z, y.z, z.z), bc = cross(b, c);
    p.normal = (vertexNormal.x * bc + vertexNormal.y * cross(c, a) + vertexNormal.z * cross(a, b)) * sign(dot(a, bc));

    p.color = vertexColor * Unpack(look.x);
    p.color.rgb *= p.color.a;
    p.uv0 = vertexUV0;
    p.uv1 = vertexUV1;
    p.uv2 = vertexUV2;
    p.uv3 = vertexUV3;
#ifdef MOVES
    Move(p);
#endif

    gl_Position = ViewProjection * vec4(p.position, 1.0);
#ifdef ON_CANVAS
    gl_Position.z = dot(CanvasDepth, gl_Position);
#endif

    pointPosition = p.position;
    pointNormal = p.normal;
    pointColor = p.color;
    pointUV0 = p.uv0;
    pointUV1 = p.uv1;
    pointUV2 = p.uv2;
    pointUV3 = p.uv3;
    pointBlink = Unpack(look.y);
}

#else

in vec3 pointPosition;
in vec3 pointNormal;
in vec4 pointColor;
in vec4 pointUV0;
in vec4 pointUV1;
in vec4 pointUV2;
in vec4 pointUV3;
flat in vec4 pointBlink;

out vec4 result;

#ifdef LIT
uniform sampler2DShadow ShadowMap;

float Sunlight(vec3 position, vec3 normal)
{
#ifdef SHADOWS
    // Tests a point slightly above the surface. Otherwise the surface would cast a shadow on itself.
    vec3 place = (ToShadowMap * vec4(position + normal * 0.03, 1.0)).xyz;
    if (any(lessThan(place, vec3(0.0))) || any(greaterThan(place, vec3(1.0))))
        return 1.0;
    vec2 texel = 1.8 / vec2(textureSize(ShadowMap, 0));
    float light = 0.0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            light += texture(ShadowMap, vec3(place.xy + vec2(x, y) * texel, place.z));
    return light / 9.0;
#else
    return 1.0;
#endif
}

// Light must be added in linear colours. These two functions approximate powers of 2.2 and 1/2.2, which take eight times as long without a graphics card.
vec3 ToLinear(vec3 color)
{
    return color * color * (0.741 + 0.259 * color);
}

vec3 FromLinear(vec3 color)
{
    vec3 root = sqrt(color);
    return root * (1.143 - 0.143 * root);
}

vec3 Light(vec3 color, vec3 position, vec3 normal)
{
    vec3 own = ToLinear(color);
    float key = smoothstep(-0.05, 0.95, dot(normal, ToSun.xyz));
    if (key > 0.0)
        key *= Sunlight(position, normal);
    float up = normal.y * 0.5 + 0.5;
    vec3 light = own * (mix(GroundColor.rgb, SkyColor.rgb, up) + SunColor.rgb * key);

    vec3 toCamera = CameraForward.w > 0.0 ? -CameraForward.xyz : normalize(CameraPosition.xyz - position);
    float rim = 1.0 - max(dot(normal, toCamera), 0.0);
    light += own * vec3(0.32, 0.33, 0.35) * (rim * rim * rim * up);

    // Compresses bright colours instead of cutting them off at white. Then makes all colours slightly stronger.
    light /= 1.0 + max(max(light.r, light.g), light.b) * 0.18;
    float gray = dot(light, vec3(0.3, 0.6, 0.1));
    return FromLinear(max(mix(vec3(gray), light, 1.08), 0.0));
}
#endif

#ifdef ON_CANVAS
float Shown()
{
    vec3 place = ScreenToCanvas * vec3(gl_FragCoord.xy, 1.0);
    vec2 point = place.xy / place.z;
    vec2 inside = min(point - MaskArea.xy, MaskArea.zw - point);
    // Even a hard edge fades over one pixel.
    vec2 edge = max(vec2(MaskSoftness.x), fwidth(point));
    vec2 shown = clamp(inside / edge + (MaskSoftness.x > 0.0 ? 0.0 : 0.5), 0.0, 1.0);
    float shape = MaskSoftness.y > 0.0 ? texelFetch(MaskShape, ivec2(gl_FragCoord.xy), 0).r : 1.0;
    return shown.x * shown.y * shape * Opacity;
}
#endif

void main()
{
    Point p = Point(pointPosition, normalize(pointNormal), pointColor, pointUV0, pointUV1, pointUV2, pointUV3);
    vec4 color = Paint(p);
#ifdef SHAPE_ONLY
#ifdef BLENDS
    if (color.a < 0.5)
        discard;
#endif
    result = pointBlink;
    return;
#endif
#if !defined(BLENDS) && !defined(KEEPS_ALPHA)
    // Objects with a solid shader stay solid, even if their colour is transparent.
    color = vec4(color.rgb / max(color.a, 0.004), 1.0);
#endif
#ifdef LIT
    color.rgb = Light(color.rgb / max(color.a, 0.004), p.position, p.normal) * color.a;
#endif
    color.rgb = mix(color.rgb, pointBlink.rgb * color.a, pointBlink.a);
#ifdef ON_CANVAS
    color *= Shown();
    if (color.a <= 0.0)
        discard;
#endif
    result = color;
}

#endif
