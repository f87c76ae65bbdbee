in float height;
uniform float uStrength;

void main()
{
    result = vec4(0.0, 0.0, 0.0, uStrength * step(0.02, height) * (1.0 - ramp(0.4, 4.0, height) * 0.45));
}
