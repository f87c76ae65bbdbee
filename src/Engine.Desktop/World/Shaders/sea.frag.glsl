in vec3 position;
uniform vec3 uSea;

void main()
{
    vec2 p = position.xz;
    float swell = noise(p * vec2(0.02, 0.045) + vec2(0.0, uTime * 0.006)).r;
    float waves = noise(p * vec2(0.05, 0.12) + swell * 0.25 - uTime * vec2(0.004, 0.014)).g;
    float crest = ramp(0.035, 0.0, abs(waves - 0.56)) * ramp(0.35, 0.7, swell);
    vec3 lamp = lamps(p + (waves - 0.5) * 2.5).rgb;

    vec3 color = uSea * (0.62 + 0.5 * swell + 0.18 * ramp(0.5, 0.56, waves)) + (uSea + 0.3) * crest * 0.3 + lamp * (0.22 + crest * 0.7);
    result = vec4(darkened(mix(color, uFog.rgb, fogAt(position)), uDark), dot(lamp, vec3(0.1)) * (1.0 - uDark));
}
