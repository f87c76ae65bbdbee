in vec2 uv;
uniform sampler2D uPicture;
uniform sampler2D uGlow;
uniform sampler2D uWideGlow;
uniform sampler2D uSoft;
uniform sampler2D uDepth;

// How far the picture is sharp, or 0 if all of it is; then the nearest and the farthest distance that the depth knows.
uniform vec3 uSharp;

// Glow, vignette, saturation, contrast.
uniform vec4 uGrade;

// The colour of the picture's edges, and its strength.
uniform vec4 uAlarm;

void main()
{
    vec3 color = texture(uPicture, uv).rgb;

    if (uSharp.x > 0.0)
    {
        float away = uSharp.y * uSharp.z / (uSharp.z - texture(uDepth, uv).r * (uSharp.z - uSharp.y));
        float soft = ramp(uSharp.x, uSharp.x * 2.0, away);

        if (soft > 0.0)
            color = mix(color, texture(uSoft, uv).rgb, soft);
    }

    vec3 glow = texture(uGlow, uv).rgb * 0.6 + texture(uWideGlow, uv).rgb * 0.9;
    color = 1.0 - (1.0 - color) * (1.0 - min(glow * uGrade.x, 1.0));
    color = clamp(mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, uGrade.z), 0.0, 1.0);
    color = mix(color, color * color * (3.0 - 2.0 * color), uGrade.w);

    float outwards = ramp(0.22, 0.85, dot(uv - 0.5, uv - 0.5) * 2.2);
    result = vec4(mix(color * (1.0 - uGrade.y * outwards), uAlarm.rgb, min(uAlarm.w * outwards * 1.2, 1.0)), 1.0);
}
