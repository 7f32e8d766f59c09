// Draws solid models with the colours of their vertices.
#pragma light on
#pragma keyword TEXTURED when _MainTex
#pragma keyword GRAY when _Saturation
#pragma keyword HAZY when _SecondaryColor
#pragma keyword CUT when _PlaneNormal
#pragma keyword SWAYS when _Sway
#pragma keyword GLEAMS when _Gleam
#pragma keyword LAMP when _LightPosition

#ifdef TEXTURED
uniform sampler2D _MainTex;
#endif
#ifdef GRAY
uniform float _Saturation;
#endif
#ifdef HAZY
uniform vec4 _SecondaryColor;  // the colour of a haze in front of the model
#endif
#ifdef CUT
uniform vec3 _PlaneNormal;
uniform vec3 _PlanePoint;
uniform float _ClipThreshold;
#endif
#ifdef SWAYS
uniform vec2 _Sway;     // x: how far the wind moves a point one unit above the roots; y: the height of the roots in the world
#endif
#ifdef GLEAMS
uniform vec4 _Gleam;    // a gleam that passes over the model again and again; rgb: its colour; w: the height in the world below which it isn't visible
#endif
#ifdef LAMP
uniform vec3 _LightPosition;    // the position of a lamp nearby, in the world
uniform float _LightIntensity;
#endif

void Move(inout Point p)
{
#ifdef SWAYS
    // Long waves make neighbouring plants bend together. Short waves keep them from moving exactly alike.
    float gust = sin(dot(p.position.xz, vec2(0.9, -0.5)) - Time.x * 1.9) + 0.35 * sin(dot(p.position.xz, vec2(3.1, 4.3)) + Time.x * 4.1);
    p.position.xz += vec2(0.87, -0.49) * (gust * _Sway.x * max(p.position.y - _Sway.y, 0.0));
#endif
}

vec4 Paint(Point p)
{
#ifdef CUT
    // Hides everything that lies farther behind the plane than the threshold.
    if (dot(p.position - _PlanePoint, _PlaneNormal) + _ClipThreshold < 0.0)
        discard;
#endif
    vec4 color = p.color;
#ifdef TEXTURED
    color *= texture(_MainTex, p.uv0.xy);
#endif
#ifdef GLEAMS
    float wave = fract((dot(p.position.xz, vec2(0.87, -0.49)) + p.position.y) / 14.0 - Time.x * 0.3);
    color.rgb += _Gleam.rgb * (smoothstep(0.0, 0.1, wave) * smoothstep(0.2, 0.1, wave) * smoothstep(_Gleam.w, _Gleam.w + 0.25, p.position.y));
#endif
#ifdef LAMP
    vec3 way = p.position - _LightPosition;
    color.rgb *= 1.0 + vec3(1.0, 0.78, 0.38) * (_LightIntensity / (1.0 + 3.0 * dot(way, way)));
#endif
#ifdef GRAY
    color.rgb = mix(vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), color.rgb, _Saturation);
#endif
#ifdef HAZY
    color.rgb += _SecondaryColor.rgb * (1.0 - color.rgb);
#endif
    return color;
}
