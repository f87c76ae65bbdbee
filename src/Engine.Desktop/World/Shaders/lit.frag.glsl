// The builder paints pictures of figures by the same rules (Toon.cs). Change both together.
uniform vec3 uFromGround;
uniform vec3 uRim;

// What lies far below the floor sinks into this colour.
uniform vec3 uLow;

void main()
{
    float edge = dissolve();
    float glow = glowAndGloss.x;
    vec3 n = normalize(normal);
    vec3 toEye = normalize(uEye - position);
    float sunward = dot(n, uSun);
    float day = ramp(-0.06, 0.1, sunward);
    float grazing = 1.0 - max(dot(n, toEye), 0.0);
    float mirror = max(dot(n, normalize(uSun + toEye)), 0.0);

    vec3 light = mix(uFromGround, uFromSky, n.y * 0.5 + 0.5) + uSunColor * (day * 0.58 + ramp(0.42, 0.66, sunward) * 0.2);
    light += lamps(position.xz).rgb * 0.55 * ramp(6.0, 1.5, abs(position.y)) * (1.0 - uOpaque);
    vec3 color = paint * light * mix(0.7, 1.0, ramp(-0.5, 0.7, position.y));
    color = mix(color, color * color * 1.15 + color * 0.3, (1.0 - day) * 0.3);
    color += (paint * 0.7 + 0.3) * uSunColor * (ramp(0.95, 0.965, mirror) * 0.34 + pow(mirror, 12.0) * 0.16) * glowAndGloss.y;
    color += uRim * ramp(0.62, 0.8, grazing) * ramp(-0.25, 0.55, n.y + grazing * 0.2 - 0.05) * (0.45 + 0.35 * day);
    color = mix(color, paint * 1.15 + 0.04, glow) + uElement * uState.z * ramp(0.35, 1.0, grazing) * 0.9;

    if (uState.w > 0.0)
    {
        float vein = ramp(0.05, 0.0, abs(noise(position.xy * 0.4 + vec2(position.z * 0.3, -uTime * 0.05)).g - 0.5));
        color = mix(color * vec3(0.8, 0.7, 0.9), vec3(0.85, 0.35, 1.0), vein * 0.8);
        glow = max(glow, vein * 0.7);
    }

    color = mix(color, uFog.rgb, fogAt(position) * (1.0 - glow * 0.6));
    color = darkened(mix(color, uLow, ramp(-1.5, -16.0, position.y) * 0.85), uDark);

    // A flash brightens and keeps the hue: a boss under fire flashes all the time, and must not turn grey.
    color += uState.x * uFlashTint * (paint * 0.55 + 0.1 + grazing * grazing * 0.7);
    color = mix(color, uElement * 1.3 + 0.25, edge);
    float shine = max(max(glow * 0.85 * (1.0 - uDark), edge), uState.x * grazing * 0.4) + uState.z * grazing * 0.4;
    result = vec4(color, max(shine, uOpaque));
}
