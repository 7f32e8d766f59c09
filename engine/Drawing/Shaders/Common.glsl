// Inserted before the source of every shader. Declares the values that all shaders can read, and the point that Move and Paint get.
// Uniforms with an underscore in their name are set by the game's code. All others belong to the engine.

layout(std140) uniform View
{
    mat4 ViewProjection;
    mat4 ToShadowMap;
    vec4 CameraPosition;
    vec4 CameraForward;     // w: 1 if the camera is orthographic, otherwise 0
    vec4 ToSun;             // the direction towards the sun; w is unused
    vec4 SunColor;
    vec4 SkyColor;
    vec4 GroundColor;
    vec4 ViewSize;          // x, y: the width and height in pixels; z, w: 1 divided by them
    vec4 Time;              // x: seconds, starting at 0 again after each hour
};

struct Point
{
    vec3 position;          // in the world
    vec3 normal;
    vec4 color;             // multiplied by its opacity, like all colours in shaders and textures
    vec4 uv0, uv1, uv2, uv3;
};
