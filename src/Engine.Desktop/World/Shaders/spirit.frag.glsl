// The builder paints pictures of spirits by the same rules (Toon.cs). Change both together.
uniform float uFeet;

void main()
{
    float edge = dissolve();
    vec3 n = normalize(normal);
    float rim = ramp(0.25, 0.85, 1.0 - max(dot(n, normalize(uEye - position)), 0.0));
    float band = ramp(0.5, 0.6, noise(position.xy * 0.45 + vec2(position.z * 0.3, -uTime * 0.16)).g);
    float glow = glowAndGloss.x;

    vec3 color = mix(paint * paint * uElement, paint, 0.45 + 0.55 * ramp(-0.5, 0.6, n.y)) + uElement * band * 0.12;
    color = mix(mix(color, paint * 0.7 + 0.42, rim * rim), paint * 1.12, glow);
    color = darkened(mix(min(color, 1.0), vec3(1.0), max(uState.x, edge)), uDark);

    float alpha = mix(mix(0.84, 1.0, rim), 1.0, glow) * (0.15 + 0.85 * ramp(0.0, 0.8, position.y - uFeet));
    result = vec4(color, 1.0) * alpha;
}
