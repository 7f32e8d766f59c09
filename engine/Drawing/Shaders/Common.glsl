// Stands before every shader: what it can read, and the point that it moves and paints.
// Names with an underscore are values set from code; all others belong to the engine.

layout(std140) uniform View
{
    mat4 ViewProjection;
    mat4 ToShadowMap;
    vec4 CameraPosition;
    vec4 CameraForward;     // w: 1 when the camera is orthographic
    vec4 ToSun;             // w: 1 when there are shadows
    vec4 SunColor;
    vec4 SkyColor;
    vec4 GroundColor;
    vec4 ViewSize;          // pixels, and one divided by them
    vec4 Time;              // x: seconds, starting again after an hour
};

struct Point
{
    vec3 position;          // in the world
    vec3 normal;
    vec4 color;             // multiplied by its opacity, as all colours here and in textures are
    vec4 uv0, uv1, uv2, uv3;
};
