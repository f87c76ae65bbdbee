// Stands before every fragment shader. In the scene's picture, alpha says how much a pixel glows.
#version 330
out vec4 result;

uniform sampler2D uNoise;
uniform sampler2D uLamps;
uniform vec4 uLampArea;
uniform float uTime;
uniform vec3 uEye;
uniform vec3 uSun;
uniform vec3 uSunColor;
uniform vec3 uFromSky;
uniform vec4 uFog;
uniform float uDark;

const float Pi = 3.14159265;

// Like smoothstep, but it may run downwards.
float ramp(float from, float to, float x)
{
    x = clamp((x - from) / (to - from), 0.0, 1.0);
    return x * x * (3.0 - 2.0 * x);
}

// 1 where a distance is within a width of zero, with an edge one pixel wide.
float line(float away, float width, float pixel) { return ramp(width + pixel, width - pixel, abs(away)); }

vec4 noise(vec2 at) { return texture(uNoise, at); }

float hash(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.545); }

// An area is a centre and half a size on the ground.
vec2 within(vec4 area, vec2 ground) { return (ground - area.xy) / area.zw * 0.5 + 0.5; }

// The light of the arena's lamps, and in alpha the shadow of its props.
vec4 lamps(vec2 ground) { return texture(uLamps, within(uLampArea, ground)) * vec4(2.0, 2.0, 2.0, 1.0); }

float fogAt(vec3 position)
{
    float depth = uFog.w * distance(uEye, position);
    return 1.0 - exp(-depth * depth);
}

vec3 darkened(vec3 color, float amount) { return mix(color, dot(color, vec3(0.3, 0.55, 0.15)) * vec3(0.17, 0.18, 0.36), amount); }
