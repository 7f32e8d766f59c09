// Solid things with colours in their vertices.
#pragma light on
#pragma keyword TEXTURED when _MainTex
#pragma keyword GRAY when _Saturation
#pragma keyword CUT when _PlaneNormal

#ifdef TEXTURED
uniform sampler2D _MainTex;
#endif
#ifdef GRAY
uniform float _Saturation;
#endif
#ifdef CUT
uniform vec3 _PlaneNormal;
uniform vec3 _PlanePoint;
uniform float _ClipThreshold;
#endif

vec4 Paint(Point p)
{
#ifdef CUT
    // Shows what lies in front of the plane, and as much behind it as the threshold says.
    if (dot(p.position - _PlanePoint, _PlaneNormal) + _ClipThreshold < 0.0)
        discard;
#endif
    vec4 color = p.color;
#ifdef TEXTURED
    color *= texture(_MainTex, p.uv0.xy);
#endif
#ifdef GRAY
    color.rgb = mix(vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), color.rgb, _Saturation);
#endif
    return color;
}
