// Adds one pool of light to the map of an arena's lamps, at half strength so that there is room above 1.
in vec2 uv;
flat in vec4 tint;

void main()
{
    float left = max(0.0, 1.0 - dot(uv, uv));
    result = vec4(tint.rgb * left * left * left, 0.0);
}
