#version 330
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aShape;
layout(location = 3) in vec4 aColor;

uniform mat4 uWorldToClip;

out vec2 uv;
flat out vec4 shape;
flat out vec4 tint;

void main()
{
    uv = aUv;
    shape = aShape;
    tint = aColor;
    gl_Position = uWorldToClip * vec4(aPosition, 1.0);
}
