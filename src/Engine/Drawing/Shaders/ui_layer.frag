in vec2 vTexture;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = texture(uPicture, vTexture); }
