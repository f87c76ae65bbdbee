// Presses a mesh flat onto the ground along the sun.
#version 330
layout(location = 0) in vec3 aPosition;
layout(location = 3) in vec4 aMaterial;

uniform vec4 uBones[48];
uniform vec4 uArea;
uniform vec3 uSun;

out float height;

void main()
{
    int row = int(aMaterial.x * 255.0 + 0.5) * 3;
    vec4 p = vec4(aPosition, 1.0);
    height = dot(uBones[row + 1], p);
    vec2 ground = vec2(dot(uBones[row], p), dot(uBones[row + 2], p)) - uSun.xz / uSun.y * max(height, 0.0);
    gl_Position = vec4((ground - uArea.xy) / uArea.zw, 0.0, 1.0);
}
