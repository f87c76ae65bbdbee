void main()
{
    float edge = dissolve();
    vec3 color = mix(paint * paint * 0.26 + vec3(0.02, 0.016, 0.045), uElement, uState.z * 0.85);
    color = darkened(mix(mix(color, uFog.rgb, fogAt(position)), uFlashTint, uState.x * 0.6), uDark);
    result = vec4(mix(color, uElement * 1.5, edge), max(max(edge, uState.z * 0.7), uOpaque));
}
