// Keeps what glows, at a quarter of the size.
in vec2 uv;
uniform sampler2D uPicture;
uniform vec2 uStep;

vec3 glowAt(float x, float y)
{
    vec4 texel = texture(uPicture, uv + vec2(x, y) * uStep);
    return texel.rgb * texel.a;
}

void main()
{
    result = vec4((glowAt(-1.0, -1.0) + glowAt(1.0, -1.0) + glowAt(-1.0, 1.0) + glowAt(1.0, 1.0)) * 0.25, 1.0);
}
