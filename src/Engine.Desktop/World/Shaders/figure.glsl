// Shared by the shaders that draw meshes.
in vec3 position;
in vec3 normal;
in vec3 paint;
in vec2 glowAndGloss;

// Flash, dissolve, aura, taint.
uniform vec4 uState;
uniform vec3 uFlashTint;
uniform vec3 uElement;

// 1 on a screen, where alpha is cover and not glow.
uniform float uOpaque;

// Eats the figure from the feet up, and answers how near to the burning edge a pixel is.
float dissolve()
{
    if (uState.y <= 0.0)
        return 0.0;

    float left = noise(position.xy * 0.55 + position.z * 0.31).r * 0.8 + clamp(position.y * 0.12, 0.0, 0.25) - uState.y * 1.15 + 0.06;

    if (left < 0.0)
        discard;

    return ramp(0.07, 0.0, left);
}
