// Covers the whole target, behind all that has been drawn.
#version 330
layout(location = 0) in vec2 aCorner;
out vec2 uv;

void main()
{
    uv = aCorner * 0.5 + 0.5;
    gl_Position = vec4(aCorner, 0.99999, 1.0);
}
